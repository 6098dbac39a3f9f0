#include "Framework/Reports/Ftp.h"

#include <algorithm>
#include <curl/curl.h>
#include <memory>
#include <thread>

using namespace std::chrono_literals;
using Time = std::chrono::steady_clock;

namespace {

using Connection = std::unique_ptr<CURL, decltype(&curl_easy_cleanup)>;

// Builds the address. Folders come with backslashes, and special characters must be escaped.
std::string Address(CURL* connection, const Settings& server, const std::string& name) {
    auto path = server.ReportFolder + name;
    std::ranges::replace(path, '\\', '/');
    std::string address = "ftp://" + server.ReportHost;
    for (std::size_t at = 0; at <= path.size();) {
        const auto end = std::min(path.find('/', at), path.size());
        const std::unique_ptr<char, decltype(&curl_free)> part{
            curl_easy_escape(connection, path.data() + at, static_cast<int>(end - at)), &curl_free};
        if (end > at && part) address += "/" + std::string{part.get()};
        at = end + 1;
    }
    return address;
}

std::size_t Read(char* to, std::size_t size, std::size_t count, void* from) {
    auto& rest = *static_cast<std::string_view*>(from);
    const auto taken = rest.copy(to, size * count);
    rest.remove_prefix(taken);
    return taken;
}

int LookForStop(void* stopped, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return (*static_cast<const std::function<bool()>*>(stopped))();
}

void Set(const Connection& connection, CURLoption option, auto value) {
    curl_easy_setopt(connection.get(), option, value);
}

// `stopped` is asked again and again while a file is sent.
Connection Prepare(const Settings& server, const std::function<bool()>& stopped) {
    Connection connection{curl_easy_init(), &curl_easy_cleanup};
    const auto set = [&](CURLoption option, auto value) { Set(connection, option, value); };
    set(CURLOPT_PROTOCOLS_STR, "ftp");
    set(CURLOPT_PROXY, "");
    set(CURLOPT_USERNAME, server.ReportAccount.c_str());
    set(CURLOPT_PASSWORD, server.ReportPassword.c_str());
    set(CURLOPT_UPLOAD, 1L);
    set(CURLOPT_FTP_CREATE_MISSING_DIRS, long{CURLFTP_CREATE_DIR});
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_READFUNCTION, &Read);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, &LookForStop);
    set(CURLOPT_XFERINFODATA, &stopped);
    // Encrypts the connection if the server supports TLS. Since an unencrypted connection is also accepted,
    // checking the certificate would prove nothing, and loading the trusted ones takes seconds.
    set(CURLOPT_USE_SSL, long{CURLUSESSL_TRY});
    // Many servers take no file unless its connection goes on with the session of the first one. With TLS 1.3
    // GnuTLS can't do that in time, so only servers that know nothing older are spoken to in TLS 1.3.
    set(CURLOPT_SSLVERSION, long{CURL_SSLVERSION_MAX_TLSv1_2});
    set(CURLOPT_SSL_VERIFYPEER, 0L);
    set(CURLOPT_SSL_VERIFYHOST, 0L);
    constexpr const char* none = nullptr;
    set(CURLOPT_CAPATH, none);
    set(CURLOPT_CAINFO, none);
    return connection;
}

} // namespace

bool SendFiles(const Settings& server, std::span<const ReportFile> files, std::chrono::seconds longest,
               const std::function<bool()>& stopped) {
    const Connection connection = Prepare(server, stopped);
    const auto end = Time::now() + longest;
    int tries = 3;
    for (std::size_t next = 0; next < files.size();) {
        const auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end - Time::now());
        if (left <= 0ms || stopped()) return false;
        const auto address = Address(connection.get(), server, files[next].name);
        std::string_view rest = files[next].content;
        Set(connection, CURLOPT_URL, address.c_str());
        Set(connection, CURLOPT_READDATA, &rest);
        Set(connection, CURLOPT_INFILESIZE_LARGE, static_cast<curl_off_t>(rest.size()));
        Set(connection, CURLOPT_TIMEOUT_MS, static_cast<long>(left.count()));
        const auto result = curl_easy_perform(connection.get());
        if (result == CURLE_OPERATION_TIMEDOUT || result == CURLE_ABORTED_BY_CALLBACK) return false;
        if (result == CURLE_SSL_CONNECT_ERROR)
            Set(connection, CURLOPT_SSLVERSION, long{CURL_SSLVERSION_DEFAULT});
        if (result == CURLE_COULDNT_CONNECT || result == CURLE_COULDNT_RESOLVE_HOST ||
            result == CURLE_LOGIN_DENIED || result == CURLE_SSL_CONNECT_ERROR) {
            if (--tries == 0) return false;
            std::this_thread::sleep_for(100ms);
        } else {
            ++next;
        }
    }
    return true;
}
