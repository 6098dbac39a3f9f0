#pragma once
// The subjects of the game server that have a file in this folder (see TestWorld/Subject.h for the others),
// and functions that one subject offers to others.

#include "TestWorld/Servers/Game.h"

void ServeCharacters(Game& game);
void ServeSecondPassword(Game& game);
void ServeArrival(Game& game);
void ServeWalking(Game& game);
void ServeFights(Game& game);
void ServeInhabitants(Game& game);
void ServeChat(Game& game);
void ServeItems(Game& game);
void ServeJuggler(Game& game);
void ServeChatRooms(Game& game);
void ServeParties(Game& game);
void ServeLetters(Game& game);
void ServePost(Game& game);
void ServeWarps(Game& game);
void ServeStorages(Game& game);
void ServeAnvil(Game& game);
void ServeSkills(Game& game);
void ServeTalks(Game& game);
void ServeShops(Game& game);
void ServeTrades(Game& game);
void ServeMarkets(Game& game);
void ServeDungeons(Game& game);
void ServeHunterClubs(Game& game);
void ServeGuilds(Game& game);
void ServeGuildHall(Game& game);
void ServeSieges(Game& game);
void ServeOldWars(Game& game);
void ServeUnions(Game& game);
void ServeHouses(Game& game);
void ServeMeridians(Game& game);

// Chat rooms: sends to everybody in the player's room; false when he is in none.
bool SayInRoom(Game& game, const Player& player, std::string_view text);

// Characters
void ShowCharacters(Player& player);

// Arrival
void Arrive(Player& player, Character& character);
void Depart(Game& game, Player& player);

// Fights: sends the health of the hero, or all of his own values.
void TellHit(Player& player);
void TellOwnData(Player& player, Character& hero);

// Weather: sends the current weather to a player who arrives; changes are sent automatically.
void ShowSky(Game& game, Player& player);

// Walking: moves a character to another place, or tells a player where the hero is.
void Bring(Game& game, Character& who, const Spot& to);
void TellPlace(Player& player);
constexpr Spot Home{0, {15, 31}}; // new heroes start in front of the hall

// Items: sends everything that the hero owns, or its weight.
class Belongings;
Belongings& BelongingsOf(Game& game, Character& hero);
void ShowBelongings(Game& game, Player& player);
void TellWeight(Player& player, const Belongings& books);
// Whether the hero has room and strength for all goods of a purchase. If not, the player is told why.
struct Holding;
bool CanCarry(Game& game, const Player& player, const std::vector<Holding>& goods);
// Gives the hero what he has bought, won or found, and tells its weight. What the bag has no room for falls at
// his feet.
struct Ware;
void HandOver(Game& game, Player& player, const Ware& ware, int amount = 1);
void TellGain(Game& game, Character& to, const Ware& ware, int amount);
void TellSpent(Game& game, Player& player, const Holding& spent);         // after Belongings::Take
void LayDown(Game& game, std::uint32_t ware, int amount, const Spot& at); // puts items on the ground

// Inhabitants: finds the inhabitant with this id in packets (or its lower half), if the player is near;
// otherwise 0.
int InhabitantNear(Game& game, const Player& player, std::uint32_t npc);
void SmallTalk(Game& game, Player& player, std::uint32_t npc); // with an inhabitant who has nothing to offer
int InhabitantOf(Game& game, const Being& being); // number in the tables; 0 for heroes and objects
// Creates a character for one fight, until it dies or is removed.
Being& Summon(Game& game, int inhabitant, const Spot& place);
void Dismiss(Game& game, const Being& summoned);
void ShowMarks(Game& game, Player& player); // the marks on the player's map

// Shops: opens a person's shop. A player who needs tokens gets some at the first visit.
void ShowGoods(Player& player, int inhabitant, int shop);
void GiveTokens(Game& game, Player& player);

// Storages: sends which storages the hero has and for how long, and what the hero's charm does.
enum class Setting {
    Trades = 2,
    Parties,
    Duels,
    Looks = 9,
    Greetings
}; // whether the player allows it to others
bool Allows(Character& who, Setting setting);
void TellStorages(Player& player);

// Skills: sends the hero's skills, and teaches the next one.
void ShowSkills(Game& game, Player& player);
void TeachNext(Game& game, Player& player);

// Trades: ends the character's trade.
void LeaveTrade(Game& game, Character& who);

// Market: closes the character's stall and ends a visit; handles the chat commands for stalls.
void LeaveMarket(Game& game, Character& who);
bool HearMarketWord(Game& game, Player& player, std::string_view line);

// Chat: sends a text to everybody nearby, or to one player.
void SayAloud(const Game& game, const Being& speaker, std::string_view name, std::string_view text);
void TellLine(Game& game, Character& to, std::string_view text);
void Announce(const Game& game, std::string_view text); // to all players

// Hunter clubs: false when an invitation isn't possible. The rooms of dungeons use the same packets and are
// tried first.
bool InviteToClub(Game& game, Player& player, Character& guest);
bool JoinClub(Game& game, Character& guest, const std::string& name);
bool LeaveClub(Game& game, const Character& who);
// The members of the character's group, in a dungeon or in a club, including the character; can be empty.
std::vector<Character*> ClubOf(Game& game, const Character& who);
std::vector<Character*> FellowsOf(Game& game, const Character& who);
void SayToFellows(Game& game, const Character& who, const std::string& text);
void OpenTrial(Game& game, Player& player); // a dungeon for one player
void ShowDragonBoard(Player& player);
PacketWriter MemberPacket(const Character& who, int slot, bool leads, bool announced);
// Shops: writes an item as all packets of shops do.
PacketWriter& DescribeWare(PacketWriter& packet, const Ware& ware, std::uint32_t price);

// Guilds: sends the player's guild; handles the guild's chat and its commands; and asks a player whether he
// wants to join.
struct GuildBook;
void TellGuild(Game& game, Player& player);
bool HearGuildWord(Game& game, Player& player, std::string_view line);
void InviteIntoGuild(Game& game, GuildBook& guild, Character& whom);

// The guilds' hall: handles what the player has chosen at the herald. False when it is something else.
bool TakeGuildErrand(Player& player, std::uint32_t code);

// Houses: whether the player belongs to the guild that lives there.
bool MayFillStoreroom(Game& game, const Player& player);

// Letters: the hero's buddies; and the commands that add or remove one, false for other commands.
const std::vector<std::string>& BuddiesOf(Character& hero);
bool KnowSomebody(Game& game, Player& player, std::string_view line);

// Post: an item in a letter to the player; null when there is none.
const Holding* FindInPost(Game& game, Character& owner, std::uint32_t id);

// Warps: the player has used a scroll that leads to buddies.
void OpenWarpScroll(Player& player, std::uint32_t scroll);
// Talks: opens a window of the client in one of its modes.
void OpenWindow(Player& player, int window, int mode);
// Quests: a new hero starts with the prologue. Other heroes are marked as experienced before they arrive.
void BeginAsNewcomer(Character& hero);
void TellApprenticeship(Game& game, Player& player);
// Meridians: gives the scroll that a hero needs, once. Workshop: ends the hero's work.
void GiveScroll(Game& game, Player& player);
void StopWork(Game& game, Player& player);

// Sieges: handles what the player has chosen at the castles' steward. False when it is something else.
bool TakeSiegeErrand(Game& game, Player& player, std::uint32_t code);
bool AreSiegeEnemies(Game& game, const Character& a, const Character& b); // false without a siege
