#include "Support/ErrorMsg.h"

#include "Support/TextCode.h"

void ClientExit::ErrorMsg(std::string_view text) {
    constexpr std::size_t LongestText = 255;
    auto shown = WideToUtf8(Utf8ToWide(ReadableUtf8(text)).substr(0, LongestText));
    m_log.Print("Error : %s", ReadableUtf8(text));
    {
        std::scoped_lock held{m_oneBox};
        m_effects.showError(Sprintf("%s - Error!", m_applicationName), shown);
    }
    m_effects.stopLoading();
    PostCloseMessage(46, "ErrorMsg");
}

void ClientExit::PostCloseMessage(int line, std::string_view caller) {
    m_log.Print("Call PostMessage(WM_CLOSE):%s - %d", caller, line);
    m_effects.closeWindow();
}

void ClientExit::PostQuitRequest(int line, std::string_view caller) {
    m_log.Print("Call PostQuitMessage():%s - %d", caller, line);
    m_effects.quit();
}
