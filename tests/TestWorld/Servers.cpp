/*
 * Sets up the login server and the game server on one loop, with the same accounts, and lets each
 * subject add its part to the game.
 */
#include "TestWorld/Servers.h"

#include "Support/Version.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

Servers::Servers(ServerLoop& loop, const std::filesystem::path& world, ServerPorts wanted)
    : m_login{loop, wanted.login, m_accounts, GetClientVersion(world)}, m_game{loop, wanted.game, m_accounts,
                                                                               world} {
    for (auto serve : {ServeCharacters,  ServeSecondPassword, ServeArrival,     ServeWalking, ServeFights,
                       ServeInhabitants, ServeChat,           ServeChatRooms,   ServeItems,   ServeSkills,
                       ServeJuggler,     ServeParties,        ServeLetters,     ServePost,    ServeWarps,
                       ServeStorages,    ServeAnvil,          ServeTalks,       ServeShops,   ServeTrades,
                       ServeMarkets,     ServeDungeons,       ServeHunterClubs, ServeGuilds,  ServeGuildHall,
                       ServeMeridians,   ServeSieges,         ServeOldWars,     ServeUnions,  ServeHouses})
        serve(m_game);
    // Not every subject has something to serve.
    for (const Subject& subject : AllSubjects())
        if (subject.serve) subject.serve(m_game);
    // Looks up onUnanswered only when a packet comes, so a test can replace it after construction.
    // The handler keeps this object's address, so the object must stay where it is.
    m_game.onOther = [this](Player&, PacketReader in) { onUnanswered(in); };
}
