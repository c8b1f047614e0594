/*
 * Carries out HTTP requests with curl's multi interface. A transfer sets up its easy handle from
 * the request and adds it to the lines shared by requests to the same host and port, where
 * connections are reused. Advance on one transfer moves the others on those lines too; curl hands
 * headers and body to the callbacks, and End reports the outcome. A transfer that is dropped while
 * its old line was silent makes CurlConnections forget those lines, so that the next request opens
 * new ones.
 */
#include "engine/net/curl_transfer.h"

#include "engine/core/clock.h"
#include "engine/net/url.h"

#include <map>
#include <new>

#include <curl/curl.h>

namespace engine {

// Those to one server, which its requests share.
struct CurlLines {
    std::unique_ptr<CURLM, CURLMcode (*)(CURLM*)> multi{curl_multi_init(), curl_multi_cleanup};
    int answers = 0;
};

class CurlConnections {
public:
    explicit CurlConnections(std::string trustedIssuers) : trustedIssuers(std::move(trustedIssuers)) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
    }

    // Those for the next request. One may have died without a word, while the device slept or went elsewhere,
    // and curl would send request after request down it for a quarter of an hour. So none is used again after
    // a while, nor once its server was silent.
    std::shared_ptr<CurlLines> LinesTo(const std::string& url) {
        constexpr TimeSpan longestRest = std::chrono::minutes(1);
        const TimeSpan now = Clock::TimeSinceBoot(), rested = now - std::exchange(usedAt, now);
        // Transfers still under way hold their lines by shared pointer and are not cut off.
        if (rested > longestRest) linesTo.clear();
        const Url server = Url::Parse(url).value();
        std::shared_ptr<CurlLines>& lines = linesTo[server.host + ":" + server.port];
        if (!lines) lines = std::make_shared<CurlLines>();
        return lines;
    }
    // The other servers' stay: on a slow line a new one takes longer than some requests may.
    void Distrust(const std::shared_ptr<CurlLines>& silent) {
        std::erase_if(linesTo, [&](const auto& entry) { return entry.second == silent; });
    }
    const std::string& TrustedIssuers() const { return trustedIssuers; }

private:
    std::string trustedIssuers;
    std::map<std::string, std::shared_ptr<CurlLines>> linesTo;
    TimeSpan usedAt{};
};

namespace {

class CurlTransfer final : public HttpTransfer {
public:
    CurlTransfer(std::shared_ptr<CurlConnections> shared, const HttpRequest& request)
        : HttpTransfer(request), connections(std::move(shared)), lines(connections->LinesTo(request.url)) {
        if (!easy) throw std::bad_alloc();
        Set(CURLOPT_URL, request.url.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        // A proxy would carry plain http off this machine.
        if (request.proxy == HttpProxy::None || !request.url.starts_with("https:")) Set(CURLOPT_PROXY, "");
        if (!connections->TrustedIssuers().empty())
            Set(CURLOPT_CAINFO, connections->TrustedIssuers().c_str());
        // Otherwise a proxy's answer to CONNECT would reach OnHeader like a head of the server's
        // reply.
        Set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);
        Set(CURLOPT_ACCEPT_ENCODING, "");
        Set(CURLOPT_NOSIGNAL, 1L);
        // Otherwise hanging up waits for a look-up that is under way.
        Set(CURLOPT_QUICK_EXIT, 1L);
        SetMethodAndBody(request);
        SetHeaders(request.headers);
        Set(CURLOPT_HEADERFUNCTION, &CurlTransfer::OnHeader);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &CurlTransfer::OnBody);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_ERRORBUFFER, reason);
        // Comes last: from here on another transfer's Advance may run this one.
        curl_multi_add_handle(lines->multi.get(), easy.get());
    }
    ~CurlTransfer() override {
        if (HasMetSilence()) connections->Distrust(lines);
        // The easy handle must leave the multi handle before either is cleaned up; for an
        // unfinished transfer this also breaks it off.
        curl_multi_remove_handle(lines->multi.get(), easy.get());
    }

    // Moves all transfers on these lines on.
    void Advance() override {
        int running = 0, left = 0;
        curl_multi_perform(lines->multi.get(), &running);
        while (const CURLMsg* message = curl_multi_info_read(lines->multi.get(), &left)) {
            CurlTransfer* ended = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &ended);
            ended->End(message->data.result);
        }
    }

private:
    // Whether it went down an older line, and nothing has come from the server since. A new line may be slow.
    bool HasMetSilence() const {
        long newLines = 0;
        curl_easy_getinfo(easy.get(), CURLINFO_NUM_CONNECTS, &newLines);
        // If another transfer on these lines was answered meanwhile, say 4 answers against 3 at
        // the start, the server was not silent.
        return !hasEnded && newLines == 0 && lines->answers == answersBefore;
    }

    template <typename T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(easy.get(), option, value);
    }

    void SetMethodAndBody(const HttpRequest& request) {
        if (!request.body.empty() || request.method == "POST" || request.method == "PUT") {
            // The size must be set before the body: curl copies that many bytes, and without it
            // would stop at the first zero byte.
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
            Set(CURLOPT_COPYPOSTFIELDS, request.body.c_str());
        }
        if (request.method == "HEAD") Set(CURLOPT_NOBODY, 1L);
        // The body option makes the request a POST; this changes just the word that is sent, so a
        // PUT goes out as PUT. NOBODY above keeps curl from waiting for a body that a HEAD reply
        // does not have.
        Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }

    void SetHeaders(const HttpHeaders& headers) {
        const auto add = [this](const std::string& line) {
            sentHeaders.reset(curl_slist_append(sentHeaders.release(), line.c_str()));
        };
        // To curl `Name;` means a header without a value, while `Name:` would leave the header
        // out.
        for (const auto& [name, value] : headers)
            add(value.empty() ? name + ";" : name + ": " + value);
        // Named without a value, these are left out instead of made up.
        for (const std::string name : {"Content-Type", "Expect"}) {
            if (!FindHeader(headers, name)) add(name + ":");
        }
        // curl keeps this pointer and does not copy the list, so sentHeaders has to live as long
        // as the handle.
        Set(CURLOPT_HTTPHEADER, sentHeaders.get());
    }

    void End(CURLcode result) {
        hasEnded = true;
        if (result == CURLE_OK) {
            ++lines->answers;
            return Finish();
        }
        // The buffer holds details if curl wrote some. A reply that cannot be decoded did arrive,
        // so it counts as bad data and not as a failed connection.
        Fail(*reason ? reason : curl_easy_strerror(result), result == CURLE_BAD_CONTENT_ENCODING
                                                                ? HttpResult::DataProcessingError
                                                                : HttpResult::ConnectionError);
    }

    void TakeHeader(std::string_view line) {
        constexpr size_t mostHeaders = 200;
        constexpr std::string_view blanks = " \t\r\n";
        // For a line of nothing but blanks find_last_not_of gives npos, and npos + 1 is 0, so the
        // line becomes empty: the end of the head.
        line = line.substr(0, line.find_last_not_of(blanks) + 1);
        if (line.empty()) return TakeHead();
        const size_t colon = line.find(':');
        if (colon == line.npos || line.starts_with("HTTP/")) return;
        // `Content-Length: 12` has its colon at 14 and its value from 16. With no value the search
        // gives npos, which is cut to the line's end.
        const size_t value = std::min(line.find_first_not_of(blanks, colon + 1), line.size());
        arrivedHeaders.emplace_back(line.substr(0, colon), line.substr(value));
        if (arrivedHeaders.size() > mostHeaders)
            Fail("The reply has too many headers", HttpResult::DataProcessingError);
    }

    void TakeHead() {
        long status = 0;
        curl_off_t size = -1;
        curl_easy_getinfo(easy.get(), CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(easy.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
        const char* address = nullptr;
        curl_easy_getinfo(easy.get(), CURLINFO_PRIMARY_IP, &address);
        Response().serverAddress = address ? address : "";
        // A request may bring several heads, such as an interim one before the final; the exchange
        // leaves an empty list for the next. A size of -1 means that the length is not known.
        ReceiveHead(static_cast<int>(status), std::exchange(arrivedHeaders, {}),
                    size < 0 ? std::nullopt : std::optional(static_cast<size_t>(size)));
    }

    // Taking less than was offered makes curl hang up.
    static size_t OnHeader(const char* data, size_t, size_t count, void* user) {
        auto& transfer = *static_cast<CurlTransfer*>(user);
        transfer.TakeHeader({data, count});
        return transfer.IsDone() ? 0 : count;
    }

    static size_t OnBody(const char* data, size_t, size_t count, void* user) {
        auto& transfer = *static_cast<CurlTransfer*>(user);
        transfer.ReceiveBody({data, count});
        return transfer.IsDone() ? 0 : count;
    }

    std::shared_ptr<CurlConnections> connections;
    std::shared_ptr<CurlLines> lines;
    int answersBefore = lines->answers;
    bool hasEnded = false;
    HttpHeaders arrivedHeaders;
    char reason[CURL_ERROR_SIZE] = "";
    std::unique_ptr<curl_slist, void (*)(curl_slist*)> sentHeaders{nullptr, curl_slist_free_all};
    // Declared last and so destroyed first, while the header list and the error buffer that it
    // points to still exist.
    std::unique_ptr<CURL, void (*)(CURL*)> easy{curl_easy_init(), curl_easy_cleanup};
};

}  // namespace

std::shared_ptr<CurlConnections> MakeCurlConnections(std::string trustedIssuers) {
    return std::make_shared<CurlConnections>(std::move(trustedIssuers));
}

std::unique_ptr<HttpTransfer> OpenCurlTransfer(std::shared_ptr<CurlConnections> connections,
                                               const HttpRequest& request) {
    return std::make_unique<CurlTransfer>(std::move(connections), request);
}

}  // namespace engine
