#pragma once
// Brings guilds and new members together, at a person in the world. Officers of a guild see who has applied,
// and all other players see the guilds that look for members.

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Support/Listing.h"

class Recruiting {
public:
    static constexpr std::size_t Most = 1024; // limit for the lines of a list

    struct Applicant {
        std::string name;
        int level = 0;
    };
    struct Offer { // of a guild
        std::string guild, master, text = {};
    };

    explicit Recruiting(const GameTools& game);

    const std::vector<Applicant>& applicants() const { return m_applicants.rows; }
    const std::vector<Offer>& offers() const { return m_offers.rows; }
    const std::string& text() const { return m_text; } // of the hero's guild

    void Advertise(const std::string& text);
    void Admit(const std::string& name);
    void Refuse(const std::string& name);
    void Apply(const std::string& guild);
    void AnswerOffer(const std::string& guild); // applies to a guild that looks for members

private:
    enum View { ShowText, ShowApplicants, ShowOffers, ShowMoreOffers }; // the list that the server is sending

    bool Type(const std::string& line);
    void Reset();
    void Show(int window, int mode = 1); // with the server's answer
    void Send(int sub, const char* log, std::string_view name, std::size_t size);

    void RecvInfo(PacketReader in);
    void RecvReqlistStart();
    void RecvReqlist(PacketReader in);
    void RecvReqlistEnd();
    void RecvRecruitlistStart();
    void RecvRecruitlist(PacketReader in);
    void RecvRecruitlistEnd();
    void RecvCheckAck(PacketReader in);
    void RecvError(PacketReader in);

    const GameTools& m_game;
    int m_view = ShowText;
    Listing<Applicant, Most> m_applicants;
    Listing<Offer, Most> m_offers;
    std::string m_text;
    CRecvRegistHandler<Recruiting> m_packets;
    std::vector<Hook> m_hooks;
};
