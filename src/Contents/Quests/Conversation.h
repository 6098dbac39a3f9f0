#pragma once
// What people tell the player beyond their menus: stories, which he may have to answer, questions for a word, and
// boxes that want something of him. The server says all of it, and each answer names the quest that it belongs to.

#include "Quests/StoryPages.h"
#include "Talk/Talk.h"

class Minimap;

class Conversation {
public:
    Conversation(const GameTools& game, Minimap& minimap, Talk& talk);

    bool isOpen() const { return m_game.ui.windows.IsShown(WindowId::Story); }
    // What the player does when it has been told.
    void Answer();
    void Leave() { m_talk.Leave(); }
    void Forget() { m_lines.clear(); } // it is over

    void AnswerReading(); // the player has seen the numbers

    // Somebody reads out numbers; what is said goes there as well.
    std::function<void(const std::string& text)> readOut = [](const std::string&) {};
    std::function<void(const std::string& text)> OnSaid = [](const std::string&) {};
    std::function<bool()> endsPrologue = [] { return false; }; // when there is one

private:
    struct Question {
        int id;
        std::vector<std::string> lines;
        Point answer; // where it is typed, in the box
    };

    bool IsHeard() const { return m_talk.runs() || m_named; }
    std::uint32_t quest() const { return m_named.value_or(m_talk.quest()); }

    void RecvCharQuestQstList2(PacketReader in);
    void RecvCharQuestMsg(PacketReader in);
    void RecvCharQuestMsgsay(PacketReader in);
    void RecvCharQuestSigReq(PacketReader in);
    void RecvCharQuestEnd(PacketReader in);
    void RecvCharQuestInputbox(PacketReader in);
    void RecvCharQuestShowMessageBox(PacketReader in);
    void RecvCharQuestShowMessageBoxNorp(PacketReader in);
    void EndQuestTalk();
    void SendAnswer(int answer);
    void Add(StoryLine line);
    void Show();
    void OnTalkEnds(bool heard);

    void AddQuestion(Controls& box);
    void MakeRoomForWord();
    void AskForWord();
    void TakeWord();
    void SendWord(const std::string& word, int question);
    void ShowBox();

    const GameTools& m_game;
    Minimap& m_minimap;
    Talk& m_talk;
    std::optional<std::uint32_t>
        m_named; // by the server, before what the talk is about; until it hears an answer
    std::vector<StoryLine> m_lines;
    bool m_ends = false; // with this story the talk is over
    int m_wanted = 0;    // the last answer that the server has named
    Question m_question{};
    std::string m_word; // as it is typed
    std::string m_box;
    int m_boxAnswer = 0;

    CRecvRegistHandler<Conversation> m_packets;
    std::vector<Hook> m_hooks;
};
