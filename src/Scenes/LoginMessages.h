#pragma once
// The messages of the screens before the game, by the numbers that everybody uses: what they say, which
// buttons they have and where those lead.

#include "Data/TextDeal.h"
#include "Graphic/Text.h"
#include "Scenes/LoginData.h"

// Where a message's button leads.
enum class MessageAct {
    None,
    Leave,  // to the login screen; a client that the launcher has logged in ends, an outdated one as well
    HangUp, // the same, away from the servers
    ToServers,
    ToHeroes,
    Delete,
    Restore,
    Restored,
    ToNewName,
    PasswordOk,
    PasswordCancel
};

enum class MessageButtons { Ok, Cancel, Both, Third };

// What Enter and Escape press when there are both.
enum class MessageKeys { Each, Cancel };

struct LoginMessage {
    int number = 0; // 0: all that aren't in the table
    MessageButtons buttons = MessageButtons::Ok;
    MessageAct ok = MessageAct::Leave;
    MessageAct cancel = MessageAct::None;
    MessageKeys keys = MessageKeys::Each;
};

const LoginMessage& FindLoginMessage(int number);

struct MessageLine {
    std::string text;
    Point at;
    Align align = Align::Centre;
};
std::vector<MessageLine> LoginMessageText(const LoginData& data, const TextDeal& texts);
