#pragma once
// A window with numbers that a person reads out, and with those of the base camp.

#include "Interface/Window.h"
#include "Quests/Conversation.h"

struct BaseCampInfo {
    int level = 0;
    std::array<int, 12> values{};
    std::array<std::uint64_t, 12> amounts{};
    std::string said, admission; // the text that was read out last, and the line with the numbers
};

class BaseCamp final : public window {
public:
    static constexpr int Id = WindowId::BaseCamp;
    enum Mode { Admission = 1, Camp };

    BaseCamp(Ui& ui, const BaseCampInfo& info, Conversation& conversation);

    void Dismiss() override; // no answer is awaited any more

private:
    void OnOpen(int) override { m_page = 0; }
    void OnClose() override;
    std::string Number(int i) const; // a number of the line `admission`

    const BaseCampInfo& m_info;
    Conversation& m_conversation;
    int m_page = 0;
    bool m_isAnswered = false;
};
