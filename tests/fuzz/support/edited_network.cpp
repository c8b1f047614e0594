/*
 * Lets the in-process network answer a request and edits the answer on its way back. Once the real
 * transfer is done, its body and headers go through the editor, each under a place name such as
 * "reply marquel/season", and the result is delivered as the transfer's own response. Chat bodies
 * are split so that each packet has its own place.
 */
#include "support/edited_network.h"

#include "backend/team/chat_service.h"
#include "engine/core/json/json_record.h"
#include "engine/net/socket_io/polling_body.h"
#include "engine/net/url.h"

#include <algorithm>

namespace fuzz {
namespace {

using Editor = EditedNetwork::Editor;

// A packet is a number and JSON. An event goes by its name, the others by their number.
std::string EditPackets(std::string_view body, const Editor& editor) {
    std::vector<engine::WebSocketFrame> frames = engine::socket_io::SplitPollingBody(body);
    for (engine::WebSocketFrame& frame : frames) {
        const size_t begin = frame.data.find_first_of("[{");
        // Packets without JSON stay as they are.
        if (begin == std::string::npos) continue;
        const std::string number = frame.data.substr(0, begin), json = frame.data.substr(begin);
        // For 42["say",{}] the number is 42; the closing quote is at index 5, so the name is the 3
        // characters from index 2, "say".
        const std::string name = json[0] == '[' ? json.substr(2, json.find('"', 2) - 2) : number;
        frame.data = number + editor("packet " + name, json);
    }
    return engine::socket_io::JoinPollingBody(frames);
}

engine::HttpHeaders EditHeaders(const std::string& place, const engine::HttpHeaders& headers,
                                const Editor& editor) {
    const std::map<std::string, std::string> named(headers.begin(), headers.end());
    try {
        const auto edited = engine::FromJsonText<std::map<std::string, std::string>>(
            editor(place, engine::ToJsonText(named)));
        return {edited.begin(), edited.end()};
    } catch (const engine::JsonError&) {
        // An edit can leave JSON that is no map of texts; the response then goes without headers.
        return {};
    }
}

class EditedTransfer final : public engine::HttpTransfer {
public:
    EditedTransfer(const engine::HttpRequest& request, std::unique_ptr<HttpTransfer> real, Editor editor)
        : HttpTransfer(request),
          url(engine::Url::Parse(request.url).value()),
          real(std::move(real)),
          editor(std::move(editor)) {}

    void Advance() override {
        real->Advance();
        // Editing needs the whole body, so nothing is passed on before the real transfer ends.
        if (!real->IsDone()) return;
        const engine::HttpResponse& response = real->Response();
        // Network errors pass through unedited.
        if (!response.IsAnswered()) return Fail(response.error, response.result);

        const std::string service = backend::ServiceOfHost(url.host).value();
        const std::string body = service == backend::ChatService::name
                                     ? EditPackets(response.body, editor)
                                     : editor("reply " + service + url.path, response.body);
        // The size is that of the edited body, which may differ from the original.
        ReceiveHead(response.status, EditHeaders("headers " + service + url.path, response.headers, editor),
                    body.size());
        ReceiveBody(body);
        Finish();
    }

private:
    engine::Url url;
    std::unique_ptr<HttpTransfer> real;
    Editor editor;
};

}  // namespace

std::unique_ptr<engine::HttpTransfer> EditedNetwork::Open(const engine::HttpRequest& request) {
    return std::make_unique<EditedTransfer>(request, InProcessNetwork::Open(request), editor);
}

}  // namespace fuzz
