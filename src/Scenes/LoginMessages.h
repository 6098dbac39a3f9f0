#pragma once
// All messages of the screens before the game, by number: their texts, their buttons, and what the buttons
// do.

#include "Data/TextDeal.h"
#include "Graphic/Text.h"
#include "Scenes/LoginData.h"

// What a message's button does.
enum class MessageAct {
    None,
    Leave,  // returns to the login screen; ends the client if it is outdated or was started by the launcher
    HangUp, // the same, and disconnects from the servers
    ToServers,
    ToHeroes,
    Delete,
    Restore,
    ToNewName,
    PasswordOk,
    PasswordCancel
};

enum class MessageButtons { Ok, Cancel, Both, Third };

// What Enter and Escape press when there are two buttons.
enum class MessageKeys { Each, Cancel };

struct LoginMessage {
    int number = 0; // 0: all messages that aren't in the table
    MessageButtons buttons = MessageButtons::Ok;
    MessageAct ok = MessageAct::Leave;
    MessageAct cancel = MessageAct::None;
    MessageKeys keys = MessageKeys::Each;
};

// Numbers of messages.
namespace LoginMsg {
enum {
    None,
    Connecting,
    NothingTyped,
    OldVersion,
    WrongPassword,
    LoginFailed,
    Occupied,
    ReallyDelete = 8,
    Creating,
    NameRefused,
    NameTaken,
    ServerFull,
    ServerError,
    Deleted, // the account, as in the next two
    Suspended,
    ServiceEnded,
    ReallyRestore,
    CannotDelete,
    Punished,
    NotVerified, // refusals because of the player's identity and age
    YouthGrade,
    AdultGrade,
    Refused = 28, // without a reason that the client knows
    Agreement,
    EntriesDiffer,
    WrongEntry,
    PasswordSet,
    PasswordNotSet,
    PasswordLocked,
    ReallyNoPassword,
    RefusedAtLength
};
} // namespace LoginMsg

const LoginMessage& FindLoginMessage(int number);

struct MessageLine {
    std::string text;
    Point at;
    Align align = Align::Centre;
};
std::vector<MessageLine> LoginMessageText(const LoginData& data, const TextDeal& texts);
