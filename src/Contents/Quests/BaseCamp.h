#pragma once
// Numbers that somebody reads out, and those of the base camp.

#include "Interface/Window.h"
#include "Quests/Conversation.h"

struct BaseCampInfo {
    int level = 0;
    std::array<int, 12> values{};
    std::array<std::uint64_t, 12> amounts{};
    std::string said, admission; // the last that was said, and the line with the numbers
};

class BaseCamp final : public window {
public:
    static constexpr int Id = WindowId::BaseCamp;
    enum Mode { Admission = 1, Camp };

    BaseCamp(Ui& ui, const BaseCampInfo& info, Conversation& conversation);

    void Dismiss() override; // nobody waits for an answer any more

private:
    void OnOpen(int) override { m_page = 0; }
    void OnClose() override;
    std::string Number(int i) const; // of the admission

    const BaseCampInfo& m_info;
    Conversation& m_conversation;
    int m_page = 0;
    bool m_isAnswered = false;
};
