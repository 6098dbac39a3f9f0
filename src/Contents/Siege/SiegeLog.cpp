/*
 * Turns a siege packet into readable log lines. WriteRemark looks at the packet first and may add
 * a remark or suppress the ordinary line. Otherwise WritePacketLine gets the table of formats, and
 * a callback that supplies the letters special to sieges. Readers are passed by value, so the
 * remark doesn't move the position from which the line is read.
 */
#include "Siege/SiegeLog.h"

#include "Network/PacketLine.h"
#include "Siege/SiegeState.h"

namespace {

// %5 is five numbers of four bytes, and %_ skips a byte. %c is the index of a castle, and %C its name. Not from
// the packet: %g is the hero's guild, and %i the entry's position in the list. In an entry, %l, %k and %f repeat
// what the list begins with: its length, castle and flag.
constexpr const char* Fight = "[ RECV_BANGPA_SIEGE_CASTLE_FIGHT - dwCastleID:%4 dwDefenseBangpaID:%4 "
                              "dwOffenseBangpaID:%5 %5 %5 %5 ]";
// Used twice for packet 163, as the head and as the format of an entry.
constexpr const char* Owner = "RECV::P_CHAR_BANGPA_CASTLE_LIST %4%_";
// A format must take the fields in the packet's order and with their sizes, since a wrong size
// shifts all that follow. For example, the two %2 of packet 113 are the two u16 that
// Siege::RecvFightingTime reads.
constexpr PacketLine Lines[] = {
    {{75, 110}, "RECV::P_CHAR_BANGPA_FIGHTING_CHAR CI: %4, GI: %4"},
    {{75, 111}, "RECV::P_CHAR_BANGPA_FIGHTING_END CI: %4, GI: %4"},
    {{75, 112}, "RECV::P_CHAR_BANGPA_FIGHTING_CASTLE CI: %4, GI: %4"},
    {{75, 113}, "RECV::P_CHAR_BANGPA_FIGHTING_TIME %2 %2"},
    {{75, 114}, "RECV::P_CHAR_BANGPA_FIGHTING_MARK CI: %4 GI: %4"},
    {{75, 115}, "RECV::P_CHAR_BANGPA_FIGHTING_TIME_5 CT: %@08%2 TT: %@06%2"},
    {{75, 119}, "RECV::P_CHAR_BANGPA_CASTLE_END"},
    {{75, 163}, Owner, Owner},
    {{75, 183},
     "RECV::P_CHAR_BANGPA_SIEGE_DEST_STATUS_ANS E:%1 C1:%1 C2:%1 C3:%1",
     " G:%n %2/%2 L:%4 C:%1 D1:%1 D2:%1 D3:%1 D4:%1 D5:%1"},
    {{75, 195},
     "[ BangpaSiegeStatus HEADER - bangpa_count:%2 add_flag:%1 %_",
     "[ RECV_BANGPA_SIEGE_STATUS data(%i) %l castle %k %f - guild_id:%4 guild_name:%n "},
    {{75, 196},
     "[ RECV_BANGPA_SIEGE_TOTEM_DAMAGE ] check: MyGuild %g Castle:%4 guild_id:1[%4],2[%4],3[%4]%@30 "
     "damage:1[%4],2[%4],3[%4]%@50 hero_rank:%4 hero_damage:%4"},
    {{75, 199},
     "[ BangpaSiegeStatusAns HEADER - bangpa_count:%2 add_flag:%1 %_",
     "[ RECV_BANGPA_SIEGE_STATUS_ANS data %i %l - guild_name:%n now_persons:%2 total_persons:%2 "
     "guild_level:%4"},
    {{75, 220}, Fight},
    {{75, 222},
     "[ BangpaSiegeCastleInfoAns - guild_name:%n leader_name:%n hidden_type:%1 dev_degree:%1 %1 %1 %1 %1 "
     "dev_degree:%5"},
    {{75, 223}, "RECV::P_CHAR_BANGPA_SIEGE_USE_CATAPULT_END - 투석기 사용으로 인한 이동제한 해제"},
    {{75, 224}, "RECV::P_CHAR_BANGPA_SIEGE_USE_CATAPULT - 투석기 사용으로 인한 이동제한"},
    {{75, 225}, "RECV::P_CHAR_BANGPA_SIEGE_TOTEM_HIT_GAUGE - 신물 체력 게이지 %2"},
    {{75, 226}, Fight},
    {{75, 227},
     "[ RECV_BANGPA_SIEGE_CASTLE_FIGHT - dwCastleID:%4 dwDefenseBangpaID:%4 dwOffenseBangpaID:%5 %5 )"},
    {{75, 228},
     "RECV::P_CHAR_BANGPA_SIEGE_BATTLE_STATUS - 공성전 전투상태(%c) battleStatus:%1 remainSecond:%2"},
    {{75, 229},
     "RECV::P_CHAR_BANGPA_SIEGE_TOTEMS_STATUS - 신물/봉인석/현판 점거 상태(%C) totemStatus:%1 %1 %1 %1 "
     "boardOwnBangpaSerial:%4 boardOwnBangpaName %n second %2"},
    {{75, 230}, "RECV::P_CHAR_BANGPA_SIEGE_CLEAR - 공성 클리어 상태 : %1"},
    {{75, 231}, "RECV::RECV_BANGPA_SIEGE_Ally - 공성 동맹 정보 : %4 - %4,%4,%4,%4,%4"},
    {{75, 234},
     "[ RECV_BANGPA_SIEGE_TOTEM_DAMAGE1 ] check: MyGuild %g Castle:%4 guild_name:1:%n 2:%n 3:%n%@70 "
     "damage:1[%4],2[%4],3[%4]%@90 hero_rank:%4 hero_damage:%4"},
    {{75, 235}, "RECV::P_CHAR_BANGPA_SIEGE_UI_CLEAR CI: %1, CP:[%1][%1][%1][%1]"},
};

// Says what is special about a packet. False when its own line isn't written.
bool WriteRemark(XLog& log, PacketReader in) {
    enum { Applicants = 195, FirstAttackers = 220, Attackers = 226, LastAttackers = 227 };
    const int sub = in.sub();
    if (sub == Applicants) {
        // A count outside 1 to 5 only adds a remark; the ordinary line still follows.
        if (const int count = in.u16(); count < 1 || count > 5)
            log.Print("[ BangpaSiegeStatus HEADER 0 < pHeader->bangpa_count : %d <= 5 ", count);
    } else if (sub == FirstAttackers || sub == Attackers || sub == LastAttackers) {
        const int castle = in.i32();
        const bool isKnown = castle >= 1 && castle <= Castles::Count;
        // An unknown castle suppresses the line for all three packets, but 227 does so without a
        // message. Castle 4 in packet 226 gives only the error, in 227 nothing, while castle 2 in
        // packet 220 gives the second remark and then the line.
        if (!isKnown && sub != LastAttackers)
            log.Print("[ RECV_BANGPA_SIEGE_CASTLE_FIGHT - error 방파성:%d ]", castle);
        if (isKnown && sub == FirstAttackers)
            log.Print("[ RECV_BANGPA_SIEGE_CASTLE_FIGHT - Initialize 방파성:%d ]", castle);
        return isKnown;
    }
    return true;
}

} // namespace

void WriteSiegeLine(XLog& log, PacketReader in, std::uint16_t own,
                    const std::function<std::string(int castle)>& nameOf) {
    // Turns a castle's number, counted from 1, into an index that is always in range: 3 gives 2,
    // and 4 gives 0 again. For 0 the unsigned subtraction wraps to 4294967295, which also gives 0
    // with three castles.
    const auto castleIndex = [](PacketReader& from) {
        return static_cast<int>((from.u32() - 1) % Castles::Count);
    };
    if (!WriteRemark(log, in)) return;
    WritePacketLine(log, in, Lines, [&](char what, PacketReader& from, int entry) -> std::string {
        switch (what) {
        // Takes 20 bytes from the reader, so the next field starts after all five numbers.
        case '5': {
            std::string five;
            for (int i = 0; i < 5; ++i) five += (i ? " " : "") + std::to_string(from.i32());
            return five;
        }
        case 'c':
            return std::to_string(castleIndex(from));
        case 'C':
            return ToUtf8(nameOf(castleIndex(from)));
        case '_':
            // The comma skips the byte first and then returns an empty text.
            return from.skip(1), "";
        case 'g':
            return std::to_string(own);
        case 'l':
            // These three letters read a fresh copy of the whole packet at fixed positions, so the
            // entry's own reader doesn't move. The head of packet 195 has its count at 6, its flag
            // at 8 and at 9 the byte that %_ skips there, which %k prints in each entry.
            return std::to_string(PacketReader{in}.at(6).u16());
        case 'f':
            return std::to_string(PacketReader{in}.at(8).u8());
        case 'k':
            return std::to_string(PacketReader{in}.at(9).u8());
        // Meant for %i, but any other letter that gets here prints the position too.
        default:
            return std::to_string(entry);
        }
    });
}
