#pragma once
// What the game server talks about, a file each, but for the subjects of TestWorld/Subject.h; and what one subject
// asks of another.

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

// Chat rooms: those who are in his room hear it; false when he is in none.
bool SayInRoom(Game& game, const Player& player, std::string_view text);

// Characters
void ShowCharacters(Player& player);

// Arrival
void Arrive(Player& player, Character& character);
void Depart(Game& game, Player& player);

// Fights: tells him who his hero is.
void TellOwnData(Player& player, Character& hero);

// Weather: whoever arrives sees the sky as it is; from then on he sees it change.
void ShowSky(Game& game, Player& player);

// Walking: brings somebody elsewhere, close to there; or only tells a player where he is.
void Bring(Game& game, Character& who, const Spot& to);
void TellPlace(Player& player);
constexpr Spot Home{0, {16, 47}}; // newcomers begin on the market

// Items: tells him all that he owns, or how heavy it is.
class Belongings;
constexpr int MostWeight = 1'500;
Belongings& BelongingsOf(Game& game, Character& hero);
void ShowBelongings(Game& game, Player& player);
void TellWeight(Player& player, const Belongings& books);
void LayDown(Game& game, std::uint32_t ware, int amount, const Spot& at); // for whoever picks it up

// Inhabitants: the number of the one whom a player means by that one's number in packets (or its lower half),
// when he stands near him; else 0.
int InhabitantNear(Game& game, const Player& player, std::uint32_t npc);
int InhabitantOf(Game& game, const Being& being); // his number in the tables; 0 for heroes and things
// Somebody who is only there for one fight, until he falls or is sent away.
Being& Summon(Game& game, int inhabitant, const Spot& place);
void Dismiss(Game& game, const Being& summoned);
void ShowMarks(Game& game, Player& player); // on his map

// Shops: somebody lays out what he sells. Who pays with tokens is given some at first.
void ShowGoods(Player& player, int inhabitant, int shop);
void GiveTokens(Game& game, Player& player);

// Storages: what he has chosen and how long he has them; and what his charm does.
void TellStorages(Player& player);

// Skills: tells him what he has learned, and teaches him the next one.
void ShowSkills(Game& game, Player& player);
void TeachNext(Game& game, Player& player);

// Trades: he leaves his partner.
void LeaveTrade(Game& game, Character& who);

// Market: he closes his stall and leaves the one that he visits; and what he says of his own.
void LeaveMarket(Game& game, Character& who);
bool HearMarketWord(Game& game, Player& player, std::string_view line);

// Chat: all who see him hear it; or only one reads it.
void SayAloud(const Game& game, const Being& speaker, std::string_view name, std::string_view text);
void TellLine(Game& game, Character& to, std::string_view text);

// Hunter clubs: false when that can't be. Rooms of dungeons are tried first, with the same packets.
bool InviteToClub(Game& game, Player& player, Character& guest);
bool JoinClub(Game& game, Character& guest, const std::string& name);
bool LeaveClub(Game& game, const Character& who);
// Those with whom he hunts, in a dungeon or in a club; he is one of them, if there are any.
std::vector<Character*> ClubOf(Game& game, const Character& who);
std::vector<Character*> FellowsOf(Game& game, const Character& who);
void SayToFellows(Game& game, const Character& who, const std::string& text);
void OpenTrial(Game& game, Player& player); // a dungeon for him alone
void ShowDragonBoard(Player& player);
PacketWriter MemberPacket(const Character& who, int slot, bool leads, bool announced);
// Shops: a ware as all packets of shops describe it.
struct Ware;
PacketWriter& DescribeWare(PacketWriter& packet, const Ware& ware, std::uint32_t price);

// Guilds: tells him where he belongs; understands what is said to all members, and words about them; and asks
// somebody whether he wants to join.
struct GuildBook;
void TellGuild(Game& game, Player& player);
bool HearGuildWord(Game& game, Player& player, std::string_view line);
void InviteIntoGuild(Game& game, GuildBook& guild, Character& whom);

// The guilds' hall: what the player wants from their herald. False when it is something else.
bool TakeGuildErrand(Player& player, std::uint32_t code);

// Houses: he belongs to the guild that lives there.
bool MayFillStoreroom(Game& game, const Player& player);

// Letters: whom he knows; and the words by which he gets to know somebody or forgets him: false for others.
const std::vector<std::string>& BuddiesOf(Character& hero);
bool KnowSomebody(Game& game, Player& player, std::string_view line);

// Post: a thing that lies in a letter to him; null when there is none.
struct Holding;
const Holding* FindInPost(Game& game, Character& owner, std::uint32_t id);

// Warps: he has opened a scroll that leads to his buddies.
void OpenWarpScroll(Player& player, std::uint32_t scroll);
// Talks: a window opens for the player, in one of its modes.
void OpenWindow(Player& player, int window, int mode);
// Quests: a new hero begins where his story does. The others are told, before they arrive, that they know the game.
void BeginAsNewcomer(Character& hero);
void TellApprenticeship(Player& player);
// Meridians: the scroll that a hero needs for them, when he asks for the first time. Workshop: he stops working.
void GiveScroll(Game& game, Player& player);
void StopWork(Game& game, Player& player);

// Sieges: what the player wants from the castles' steward; and something for sieges that he lays down. False when
// it is something else.
bool TakeSiegeErrand(Game& game, Player& player, std::uint32_t code);
bool LaySiegeItem(Game& game, Player& player, std::uint32_t id, Point at);
