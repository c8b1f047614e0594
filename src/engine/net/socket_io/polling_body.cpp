/*
 * Packs frames into one polling body and takes them apart again, with a separator between them and
 * a mark before each binary one.
 */
#include "engine/net/socket_io/polling_body.h"

#include "engine/core/console.h"
#include "engine/core/encoding/crypto.h"

namespace engine::socket_io {
namespace {

constexpr char recordSeparator = '\x1e';
constexpr char binaryMark = 'b';

}  // namespace

std::string JoinPollingBody(std::span<const WebSocketFrame> frames) {
    std::string body;
    for (const WebSocketFrame& frame : frames) {
        if (!body.empty()) body += recordSeparator;
        body += frame.kind == WebSocketFrame::Kind::Text ? frame.data : binaryMark + ToBase64(frame.data);
    }
    return body;
}

std::vector<WebSocketFrame> SplitPollingBody(std::string_view body) {
    std::vector<WebSocketFrame> frames;
    while (!body.empty()) {
        const std::string_view piece = body.substr(0, body.find(recordSeparator));
        // The last piece has no separator behind it, so the step is capped at what is left;
        // remove_prefix must not go beyond the end. The piece stays valid, as only the view moves.
        body.remove_prefix(std::min(piece.size() + 1, body.size()));
        if (!piece.starts_with(binaryMark))
            frames.push_back({std::string(piece)});
        else if (std::optional<std::string> bytes = FromBase64(piece.substr(1)))
            frames.push_back({std::move(*bytes), WebSocketFrame::Kind::Binary});
        else
            Console::Write(ConsoleEntry::Warning, "A binary frame of a polling reply is no Base64");
    }
    return frames;
}

}  // namespace engine::socket_io
