#pragma once
// Training of the unions: exercises for all members, and rooms for small groups. There are three halls, each
// with its own rooms.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/NpcServices.h"
#include "Support/Awaited.h"

class Training {
public:
    // Each hall has two pages: the list of its rooms, and one room.
    enum Page { Front = 1, Exercise, Rooms, Room, Pages = Rooms + 2 * 3 };
    static constexpr int HallRooms = 5, AllRooms = 12;

    struct Drill {
        struct Row {
            int from = 0, to = 0;
            std::uint32_t amount = 0;
        };
        int state = 0, ability = 0;
        std::array<Row, 5> rows{};
    };
    struct RoomState {
        int number = 0, ability = 0, members = 0;
        std::uint32_t fee = 0;
    };

    explicit Training(const GameTools& game);

    const Drill& drill() const { return m_drill; }
    const RoomState& room() const { return m_room; }
    int hallState() const { return m_hallState; }

    void AskForExercise();
    void JoinExercise();
    void AskForRooms();
    void Choose(int room); // `room` counts from 1
    void JoinRoom();

private:
    void Enter(const NpcCall& call);
    void Show(int page);
    int page() const; // 0 while the window is closed
    void SendWithUnion(int sub);
    void Answer(TextId told, bool joined);
    void RecvCharUnionExerciseInfo(PacketReader in);
    void RecvCharUnionUnderTimeInfo(PacketReader in);
    void RecvCharUnionUnderRoom(PacketReader in);

    const GameTools& m_game;
    int m_hall = 0;            // the hall at which the hero stands
    int m_chosen = 0;          // the chosen room; 0: none
    Awaited<> m_order{10'000}; // the request to join, which costs money
    Drill m_drill;
    int m_hallState = 0;
    RoomState m_room;

    CRecvRegistHandler<Training> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Training> m_places;
};
