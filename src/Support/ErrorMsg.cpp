/*
 * Collects installation errors from several threads and starts the closing of the client when one
 * is fatal. Errors wait in a locked set of lists until TakeErrors empties them.
 */
#include "Support/ErrorMsg.h"

#include "Support/TextCode.h"

#include <algorithm>
#include <utility>

void ClientExit::Report(std::string_view fileUtf8, Loss loss) {
    if (loss == Loss::Fatal)
        End(&Errors::files, std::string{fileUtf8});
    else
        Keep(&Errors::bearable, std::string{fileUtf8});
}

void ClientExit::ErrorMsg(std::string_view utf8) {
    constexpr std::size_t longestText = 255;
    // Cut as wide characters, because a cut at a byte could split a UTF-8 sequence.
    End(&Errors::texts, WideToUtf8(Utf8ToWide(utf8).substr(0, longestText)));
}

void ClientExit::Keep(std::vector<std::string> Errors::*list, std::string error) {
    constexpr std::size_t enough = 100; // a broken table can report thousands of files
    m_errors.with([&](Errors& errors) {
        auto& known = errors.*list;
        // Search and insertion share one lock, so two threads can't add the same error twice. A
        // full list drops further errors.
        if (known.size() < enough && std::ranges::find(known, error) == known.end())
            known.push_back(std::move(error));
    });
}

void ClientExit::End(std::vector<std::string> Errors::*list, std::string error) {
    m_log.Print("Error : %s", error);
    // Stored before the window is asked to close, so that the error is there for whoever calls
    // TakeErrors afterwards.
    Keep(list, std::move(error));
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
