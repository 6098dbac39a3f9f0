#pragma once
// Conversations about quests: stories that a person tells, questions that the player answers with a word, and
// boxes that ask for items. The server sends all texts, and each answer names the quest to which it belongs.

#include "Quests/StoryPages.h"
#include "Support/Deadline.h"
#include "Talk/Talk.h"

class Minimap;

class Conversation {
public:
    Conversation(const GameTools& game, Minimap& minimap, Talk& talk);

    bool isOpen() const { return m_game.ui.windows.IsShown(WindowId::Story); }
    bool hasStory() const { return isOpen() || m_waits; } // told now, or after the prologue
    // Called when the player has read the story.
    void Answer();
    void Leave() { m_talk.Leave(); }
    void Forget() { m_lines.clear(); } // when the conversation is over

    void AnswerReading(); // the player has read the numbers

    // Also receives the text while a person reads out numbers.
    std::function<void(const std::string& text)> readOut = [](const std::string&) {};
    std::function<void(const std::string& text)> OnSaid = [](const std::string&) {};
    std::function<bool()> endsPrologue = [] { return false; }; // false when there is no prologue

private:
    struct Question {
        int id;
        std::vector<std::string> lines;
        Point answer = {}; // position of the typed answer in the box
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
    void Finish();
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
    // The quest that the server has named for this conversation; nothing after an answer.
    std::optional<std::uint32_t> m_named;
    std::vector<StoryLine> m_lines;
    bool m_waits = false; // the story begins after the prologue
    bool m_ends = false;  // the conversation ends with this story
    int m_wanted = 0;     // the last answer that the server has named
    Question m_question{};
    std::string m_word; // while it is being typed
    std::string m_box;
    int m_boxAnswer = 0;
    Deadline m_given; // until then the player can't give items away again

    CRecvRegistHandler<Conversation> m_packets;
    std::vector<Hook> m_hooks;
};
