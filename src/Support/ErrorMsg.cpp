#include "Support/ErrorMsg.h"

#include "Support/TextCode.h"

#include <algorithm>
#include <utility>

void ClientExit::Report(std::string_view fileUtf8) { End(&Errors::files, std::string{fileUtf8}); }

void ClientExit::ErrorMsg(std::string_view text) {
    constexpr std::size_t LongestText = 255;
    End(&Errors::texts, WideToUtf8(Utf8ToWide(ReadableUtf8(text)).substr(0, LongestText)));
}

void ClientExit::End(std::vector<std::string> Errors::*list, std::string error) {
    m_log.Print("Error : %s", error);
    m_errors.with([&](Errors& errors) {
        if (std::ranges::find(errors.*list, error) == (errors.*list).end())
            (errors.*list).push_back(std::move(error));
    });
    m_effects.stopLoading();
    PostCloseMessage(46, "ErrorMsg");
}

ClientExit::Errors ClientExit::TakeErrors() {
    return m_errors.with([](Errors& errors) { return std::exchange(errors, {}); });
}

void ClientExit::PostCloseMessage(int line, std::string_view caller) {
    m_log.Print("Call PostMessage(WM_CLOSE):%s - %d", caller, line);
    m_effects.closeWindow();
}

void ClientExit::PostQuitRequest(int line, std::string_view caller) {
    m_log.Print("Call PostQuitMessage():%s - %d", caller, line);
    m_effects.quit();
}
