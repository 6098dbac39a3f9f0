#pragma once
// Other servers speak differently: the parts of an answer come in another order, and there are pauses in the
// middle of lists. Only packets with the same main number keep their order, because they belong to one list or
// conversation, and so do all packets about the hero's things. With pauses, what players ask about a person is
// answered late, too: meanwhile they may ask about another one.

#include "Network/PacketWriter.h"
#include "Support/Clock.h"

#include <chrono>
#include <map>
#include <vector>

struct ServerHabits {
    std::uint32_t order = 0; // each number gives other orders; 0: as the test world's subjects speak
    std::chrono::milliseconds pause{0};

    bool usual() const { return order == 0 && pause.count() == 0; }
};

// What a server with such habits says to one client.
class HabitualSpeech {
public:
    explicit HabitualSpeech(const ServerHabits& habits) : m_habits{habits}, m_chance{habits.order} {}

    void Say(const PacketWriter& packet) { m_said.push_back(packet); }
    // What was said since the last call happened by itself, or answers one question of the client.
    void EndEvents();
    void EndAnswer(CPacketKey question, Milliseconds now);

    std::vector<PacketWriter> TakeDue(Milliseconds now);

private:
    struct Rest {
        Milliseconds due;
        std::vector<PacketWriter> packets;
    };
    void Mix();
    void Pass(const PacketWriter& packet);
    void HoldBack(const PacketWriter& packet, Milliseconds now);

    ServerHabits m_habits;
    Random m_chance;
    std::vector<PacketWriter> m_said, m_due;
    std::map<std::uint8_t, Rest> m_rests; // of lists, by conversation
};
