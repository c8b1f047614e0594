/*
 * Sends HTTP requests through one shared curl multi handle, driven from the frame loop instead of
 * a thread. SendHttp keeps a Transfer in its coroutine and asks it once a frame whether it has
 * ended. Each asking moves every open transfer on, and curl hands the headers and body to the
 * callbacks of the Transfer they belong to. The result is either a status with headers and body,
 * or an empty response with the reason.
 */
#include "engine/core/http.h"

#include "engine/core/frame_loop.h"

#include <cctype>
#include <memory>
#include <stdexcept>

#include <curl/curl.h>

namespace engine {
namespace {

// Keeps connections open from one request to the next.
CURLM* Connections() {
    struct Library {
        Library() {
            curl_global_init(CURL_GLOBAL_DEFAULT);
            multi = curl_multi_init();
        }
        ~Library() { curl_multi_cleanup(multi); }
        CURLM* multi;
    };
    // Made at the first request, so curl is set up before any easy handle is added to it.
    static const Library library;
    return library.multi;
}

class Transfer {
public:
    // The request must live as long.
    explicit Transfer(const HttpRequest& request) : easy(curl_easy_init()) {
        if (!easy) throw std::runtime_error("no request can be made");
        Set(CURLOPT_URL, request.url.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 10L);
        Set(CURLOPT_ACCEPT_ENCODING, "");
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
        // A POST without a body still goes through the body options, with a size of 0. The body is
        // not copied by curl, and its size is given so that zero bytes inside it do not end it.
        const bool hasBody = !request.body.empty() || request.method == "POST";
        if (hasBody) {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
            Set(CURLOPT_POSTFIELDS, request.body.c_str());
        }
        if (request.method == "HEAD") {
            // Tells curl not to wait for a body, which a HEAD answer never has, whatever length
            // its headers name.
            Set(CURLOPT_NOBODY, 1L);
        } else if (request.method != (hasBody ? "POST" : "GET")) {
            // Only where it must be: curl would keep it when the server sends us elsewhere.
            Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        }
        // curl keeps a copy of each line but not of the list, so the list is freed only after the
        // handle.
        for (const auto& [name, value] : request.headers)
            headers = curl_slist_append(headers, (name + ": " + value).c_str());
        Set(CURLOPT_HTTPHEADER, headers);
        Set(CURLOPT_WRITEFUNCTION, &Transfer::OnBody);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_HEADERFUNCTION, &Transfer::OnHeader);
        Set(CURLOPT_HEADERDATA, this);
        // Lets Advance find the Transfer again from nothing but the easy handle in a message.
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_ERRORBUFFER, reason);
        curl_multi_add_handle(Connections(), easy);
    }
    // curl holds pointers to this object and to its error buffer, so it must stay where it was
    // made.
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;
    ~Transfer() {
        // The handle has to leave the shared multi handle before it is cleaned up. This also
        // breaks off a transfer that is still under way.
        curl_multi_remove_handle(Connections(), easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }

    // Moves all transfers on; true when this one has ended.
    bool Advance() {
        int running = 0, left = 0;
        curl_multi_perform(Connections(), &running);
        // The messages may be about other transfers. Each is passed to its owner, which sees
        // isDone at its own next Advance; dropping one here would leave that owner waiting
        // forever.
        while (const CURLMsg* message = curl_multi_info_read(Connections(), &left)) {
            Transfer* ended = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &ended);
            ended->Finish(message->data.result);
        }
        return isDone;
    }

    HttpResponse response;

private:
    // curl_easy_setopt takes variadic arguments and converts nothing, so T must be exactly what
    // the option wants: 1L and not 1, curl_off_t for the large size.
    template <typename T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(easy, option, value);
    }

    void Finish(CURLcode result) {
        isDone = true;
        if (result == CURLE_OK) {
            long status = 0;
            curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
            response.status = static_cast<int>(status);
        } else {
            // Throws away what had come so far, so that a broken transfer shows status 0 and no
            // half body.
            response = {};
            response.error = *reason ? reason : curl_easy_strerror(result);
        }
    }

    // Called once for each piece of the body. Returning fewer bytes than were given would make
    // curl abort the transfer.
    static size_t OnBody(const char* data, size_t size, size_t count, void* transfer) {
        static_cast<Transfer*>(transfer)->response.body.append(data, size * count);
        return size * count;
    }

    static size_t OnHeader(const char* data, size_t size, size_t count, void* transfer) {
        std::string_view line(data, size * count);
        HttpHeaders& received = static_cast<Transfer*>(transfer)->response.headers;
        // A redirection's answer comes before the real one.
        if (line.starts_with("HTTP/")) received.clear();
        // Status lines and the blank line at the end have no colon and are passed over.
        // "Content-Type: text/html" with its line break becomes the pair "Content-Type" and
        // "text/html".
        if (const size_t colon = line.find(':'); colon != std::string_view::npos) {
            std::string_view value = line.substr(colon + 1);
            while (!value.empty() && std::isspace(static_cast<unsigned char>(value.front())))
                value.remove_prefix(1);
            while (!value.empty() && std::isspace(static_cast<unsigned char>(value.back())))
                value.remove_suffix(1);
            received.emplace_back(line.substr(0, colon), value);
        }
        return size * count;
    }

    CURL* easy;
    curl_slist* headers = nullptr;
    char reason[CURL_ERROR_SIZE] = "";
    bool isDone = false;
};

}  // namespace

// The request is taken by value because curl points into it until the Transfer is gone. When the
// token is cancelled, NextFrame throws, and unwinding destroys the Transfer, which ends the
// request.
Task<HttpResponse> SendHttp(HttpRequest request, CancellationToken token) {
    Transfer transfer(request);
    while (!transfer.Advance()) {
        co_await NextFrame(token);
    }
    co_return std::move(transfer.response);
}

std::string PercentEncode(const std::string& text) {
    if (text.empty()) return text;  // curl would measure it itself
    // The buffer belongs to curl and must go back through curl_free; the returned string is copied
    // from it first.
    const std::unique_ptr<char, void (*)(void*)> encoded(
        curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), curl_free);
    return encoded.get();
}

}  // namespace engine
