#pragma once
// The challenges: goals that the hero can reach one after the other. A file has their texts, and the server reports the
// progress.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

class Challenges {
public:
    explicit Challenges(const GameTools& game);

    int count() const { return static_cast<int>(m_all.size()); }
    // What the window shows when its list begins with this challenge. Each challenge is complete.
    std::vector<std::string> Lines(int first) const;
    const std::array<std::uint32_t, 2>& points() const { return m_points; }

private:
    struct Progress {
        std::uint32_t beast; // 0 when it isn't about one kind of beast
        std::string text;
    };
    struct Goal {
        std::uint32_t id;
        std::string name;
        std::vector<std::string> texts;
        bool reached = false;
        std::vector<Progress> progress = {};

        void Forget() { reached = false, progress.clear(); }
    };
    void Load();
    void Reset();
    Goal* Find(std::uint32_t id);

    void RecvEnd();
    void RecvPoint(PacketReader in);
    void RecvCompletion(PacketReader in);
    void RecvIng(PacketReader in);
    void RecvDelete(PacketReader in);

    const GameTools& m_game;
    std::vector<Goal> m_all;
    std::string m_reached; // the line below challenges that are done
    std::array<std::uint32_t, 2> m_points{};
    bool m_quiet = true; // the server is still listing what was done earlier

    CRecvRegistHandler<Challenges> m_packets;
    Hook m_window;
    PlaceHooks<Challenges> m_places;
};
