#pragma once
// An invisible display. Tests pass in events, and read what the client has requested.

#include "Platform/Display.h"

#include <deque>

struct TestDisplay final : Display {
    std::deque<InputEvent> events;
    std::string clipboard;
    std::optional<Rect> typing; // where the input method shows its candidates

    std::optional<InputEvent> NextEvent(int = 0) override {
        if (events.empty()) return {};
        auto next = events.front();
        events.pop_front();
        return next;
    }
    void Present(const PixelBuffer&) override {}
    void SetTitle(const std::string&) override {}
    bool SetFullScreen(bool) override { return true; }
    void Minimise() override {}
    void ShowSystemPointer(bool) override {}
    void MovePointer(Point to) override { events.emplace_back(MouseMoveEvent{to}); }
    void BeginTyping(Rect caret) override { typing = caret; }
    void EndTyping() override { typing.reset(); }
    std::string ClipboardText() override { return clipboard; }
    void SetClipboardText(const std::string& utf8) override { clipboard = utf8; }
};
