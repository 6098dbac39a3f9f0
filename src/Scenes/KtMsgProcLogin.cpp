/*
 * Takes the player from typed credentials to a recognised connection with the game server. The
 * login server speaks first: its version packet sets the cipher and sets off the login, after
 * which the notice and the server list arrive. Choosing a server sends its address, and a positive
 * answer closes the login connection and opens the game connection. The serial numbers received
 * during the login are then sent to the game server. Results for the screens go into the shared
 * LoginData, while messages go through LoginFlow.
 */
#include "Scenes/KtMsgProcLogin.h"

#include <cstring>

namespace {

// The notice always stays shorter than this, line breaks included.
constexpr std::size_t NoticeSize = 16'384;
// The sub numbers of the notice packet. RecvNotice also uses them, less 1, as an index into its
// log texts, so they must stay consecutive from 1.
enum Notice { More = 1, Last = 2, End = 3 };
enum Answer { ServerOk = 201, ServerFull = 202, ServerError = 203 };
constexpr int NotListed = 255; // a server's position when it isn't in the list

// One row for each sub number of the account error packet: what to log, which message to show, and
// whether to close the connections first.
struct AccountError {
    int sub;
    std::string_view log;
    int message;
    bool hangsUp = false;
};
// clang-format off
constexpr AccountError AccountErrors[] = {
    {236, "P_ACCOUNT_ERROR LOGIN_MSG_LOGIN_FAIL",              LoginMsg::LoginFailed, true},
    {  0, "P_ACCOUNT_SUB_1 LOGIN_MSG_WRONG_ID_PASSWARD",       LoginMsg::WrongPassword, true},
    {  1, "P_ACCOUNT_SUB_2 LOGIN_MSG_LOGIN_FAIL",              LoginMsg::LoginFailed},
    {  2, "P_ACCOUNT_SUB_3 LOGIN_MSG_OCCUPIED",                LoginMsg::Occupied},
    {  3, "P_ACCOUNT_SUB_4 LOGIN_MSG_DELACCOUNT",              LoginMsg::Deleted},
    {  4, "P_ACCOUNT_SUB_5 LOGIN_MSG_SUSPEND",                 LoginMsg::Suspended},
    {  5, "P_ACCOUNT_SUB_6 LOGIN_MSG_SERVICE_TERMINATION",     LoginMsg::ServiceEnded},
    {  8, "P_ACCOUNT_ERROR_SUB_8 LOGIN_MSG_NOTACCREDITATION",  LoginMsg::NotVerified},
    {  9, "P_ACCOUNT_ERROR_SUB_9 LOGIN_MSG_ADOLESCENT_GRADE",  LoginMsg::YouthGrade},
    { 10, "P_ACCOUNT_ERROR_SUB_10 LOGIN_MSG_ADULT_GRADE",      LoginMsg::AdultGrade},
    { 16, "P_ACCOUNT_ERROR_SUB_16 ",                           LoginMsg::Refused},
    { 17, "P_ACCOUNT_ERROR_SUB_17 ",                           LoginMsg::RefusedAtLength},
};
// clang-format on

std::string Dotted(std::uint32_t address) {
    // The lowest byte comes first: 0x0100007F becomes 127.0.0.1.
    return Sprintf("%d.%d.%d.%d", address & 0xFF, address >> 8 & 0xFF, address >> 16 & 0xFF, address >> 24);
}

} // namespace

KtMsgProcLogin::KtMsgProcLogin(CFenNetMngr& net, LoginFlow& flow, LoginSettings settings)
    : m_net{net}, m_flow{flow}, m_data{flow.data()},
      m_settings{std::move(settings)}, m_login{net.login(), *this}, m_game{net.game(), *this} {
    // The sub numbers listed for packet 236 are the same as in AccountErrors. RecvAccountError
    // relies on that, so a new error has to be added in both places.
    m_login.Attach({
        {220, 0, &KtMsgProcLogin::RecvVersion},
        {231, 0, &KtMsgProcLogin::RecvAccountSerial},
        {34, {More, Last, End}, &KtMsgProcLogin::RecvNotice},
        {88, 0, &KtMsgProcLogin::RecvServerList},
        {201, {ServerOk, ServerFull, ServerError}, &KtMsgProcLogin::RecvMessageData},
        {236, {236, 0, 1, 2, 3, 4, 5, 8, 9, 10, 16, 17}, &KtMsgProcLogin::RecvAccountError},
    });
    m_game.Attach({{201, 210, &KtMsgProcLogin::RecvMessageDataServerConnOk}});
}

void KtMsgProcLogin::CloseConnections() {
    m_net.login().Close();
    m_net.game().Close();
    m_data.serverChosen = false;
    // Credentials that haven't been sent yet are forgotten as well, so a new login has to bring
    // its own.
    m_typed.Wipe();
}

void KtMsgProcLogin::ConnectLoginServer(const Credentials& typed) {
    // Kept only until the version packet arrives, since nothing can be sent before the cipher is
    // known. What the previous login left in LoginData is cleared meanwhile.
    m_typed = typed;
    m_data.serverChosen = false;
    m_data.notice.clear();
    m_data.passwordTries = 0;
    m_data.passwordLock = 0; // it belongs to the account
    m_data.deletion.Forget();
    m_net.Connect(NetType::Login, m_settings.address, m_settings.port);
}

void KtMsgProcLogin::RecvVersion(PacketReader in, KtNetwork& from) {
    const auto version = in.text(10);
    // Braces evaluate their contents from left to right, so the four key bytes are read in the
    // order of the packet.
    from.SetEncrypt({in.u8(), in.u8(), in.u8(), in.u8()}, EncryptMode::EM_XOR);
    m_net.log().Print("RECV::P_VERSION %s", version);
    m_data.serverVersion = version;
    if (version != m_settings.clientVersion && !m_settings.anyVersion) {
        // Closing also wipes the credentials, so they aren't sent to a server of another version.
        CloseConnections();
        return m_flow.show_login_msgbox(LoginMsg::OldVersion);
    }
    m_net.log().Print("SEND::P_VERSION_OK");
    m_net.login().Send(PacketWriter{221, 0});
    m_net.log().Print("Version Info : %s", m_settings.clientVersion);
    SendAccountLogin();
}

void KtMsgProcLogin::SendAccountLogin() {
    PacketWriter packet{232, 0};
    packet.text(m_typed.account, 20).text(m_typed.password, 20).u32(m_settings.programSize);
    // Has to be copied before the wipe in the next step.
    m_data.account = m_typed.account; // the launcher may have brought it
    m_typed.Wipe();
    m_net.login().Send(packet);
    // The packet still contains the password. A plain memset could be optimised away here, as the
    // packet isn't read again.
    explicit_bzero(&packet, sizeof packet);
    m_net.log().Print("SEND TO LOGINSERVER::P_ACCOUNT_LOGIN");
}

void KtMsgProcLogin::RecvAccountSerial(PacketReader in) {
    // Read in packet order, which the braces guarantee. The first four numbers fill bytes 0 to 12,
    // four bytes are passed over, and the last number is byte 17.
    m_serial = {in.u32(), in.u32(), in.u8(), in.u32(), in.skip(4).u8()};
    m_data.accountSerial = m_serial.serial;
    m_net.log().Print("RECV::P_ACCOUNT_SERIAL dwSerial : %u", m_serial.serial);
}

void KtMsgProcLogin::RecvNotice(PacketReader in) {
    auto& notice = m_data.notice;
    const auto piece = in.rest();
    // A piece that doesn't fit is dropped whole, not cut: with 16,000 characters stored, a piece
    // of 384 is already too long. A shorter one after it can still be added.
    if (notice.size() + piece.size() < NoticeSize) notice += piece;
    if (in.sub() == Last && notice.size() + 2 < NoticeSize) notice += "\r\n";
    constexpr std::array names = {"MORE Data : %d", "LAST Data : %d ", "END Data : %d "};
    m_net.log().Print("RECV::P_RECV_NOTICE_" + std::string{At(names, in.sub() - 1)}, notice.size());
}

void KtMsgProcLogin::RecvServerList(PacketReader in) {
    const int count = in.u8();
    m_net.log().Print("RECV::P_SERVER_LIST : Num(%d)", count);
    auto& servers = m_data.servers;
    servers.clear();
    int sent = -1;
    // An entry has five bytes: four for the address and one for the position.
    for (auto entry : in.entries(count, 5)) {
        // Counts skipped entries too, so the log gives the place in the packet rather than in the
        // list.
        ++sent;
        const GameServer server{.address = entry.u32(), .position = entry.u8()};
        if (server.position == NotListed || servers.size() == LoginData::MostServers) continue;
        servers.push_back(server);
        m_net.log().Print("COUNT : %d, IP: %s, POS: %d", sent, Dotted(server.address), server.position);
    }
    m_flow.ShowServerList();
}

void KtMsgProcLogin::SelectGameServer(int index) {
    // The index may come straight from a key, so it can lie beyond the list. serverChosen blocks a
    // second choice until a new login or CloseConnections clears it.
    if (m_data.serverChosen || index < 0 || index >= static_cast<int>(m_data.servers.size())) return;
    const auto& server = At(m_data.servers, index);
    if (server.closed()) return; // a key can still select a closed server
    m_net.log().Print("Select GameServer : %d", index + 1);
    m_data.server = index;
    // Kept apart from the list, which a new server list would replace before the answer comes.
    m_chosenAddress = server.address;
    m_net.log().Print("SEND::P_SERVER_SELECT IP : %s", Dotted(m_chosenAddress));
    m_net.login().Send(PacketWriter{89, 0}.u32(m_chosenAddress));
    m_data.serverChosen = true;
}

void KtMsgProcLogin::RecvMessageData(PacketReader in) {
    auto& log = m_net.log();
    switch (in.sub()) {
    case ServerOk:
        log.Print("RECV::P_MESSAGE_DATA_SERVER_OK");
        // Any old game connection is closed too, before the new one is opened. The login continues
        // in RecvMessageDataServerConnOk, with the first packet from there.
        m_net.login().Close();
        m_net.game().Close();
        m_net.Connect(NetType::Game, Dotted(m_chosenAddress), m_settings.gamePort);
        log.Print("Try Connect GameServer Ip %s Port %d ", Dotted(m_chosenAddress), m_settings.gamePort);
        break;
    case ServerFull:
        log.Print("RECV::P_MESSAGE_DATA_SERVER_FULL");
        log.Print("Game Server Full!");
        m_flow.show_login_msgbox(LoginMsg::ServerFull);
        break;
    case ServerError:
        log.Print("RECV::P_MESSAGE_DATA_SERVER_ERROR");
        log.Print("Game Server Connect Fail!");
        m_flow.show_login_msgbox(LoginMsg::ServerError);
        break;
    }
}

void KtMsgProcLogin::RecvAccountError(PacketReader in) {
    // Finds a row for each sub number attached in the constructor, so the result isn't compared
    // with the end of the table.
    const auto* error = std::ranges::find(AccountErrors, in.sub(), &AccountError::sub);
    m_net.log().Print("RECV::%s", error->log);
    // Comes before the message, so the connections are already closed when the player answers it.
    if (error->hangsUp) CloseConnections();
    m_flow.show_login_msgbox(error->message);
}

// The first packet of the game server. From here on another cipher is used.
void KtMsgProcLogin::RecvMessageDataServerConnOk(PacketReader in, KtNetwork& from) {
    from.SetEncrypt({in.u8(), in.u8(), in.u8(), in.u8()}, EncryptMode::EM_TABLE);
    // Bytes 0 to 3 were the key and byte 4 is passed over. Byte 5 goes back to the server
    // unchanged.
    SendAccountSerial(in.skip(1).u8());
}

void KtMsgProcLogin::SendAccountSerial(int returned) {
    // The numbers go out in the order in which RecvAccountSerial read them, with the returned byte
    // placed before the last one.
    m_net.game().Send(PacketWriter{231, 0}
                          .u32(m_serial.serial)
                          .u32(m_serial.second)
                          .u8(m_serial.third)
                          .u32(m_serial.fourth)
                          .u8(static_cast<std::uint64_t>(returned))
                          .u8(m_serial.last));
    // LoginData keeps its own copy in accountSerial.
    m_serial.serial = 0;
}
