#pragma once
// Settings that depend on the server and the installation, from Client.ini in the game's folder. A missing
// one has the default below. Features that remember something of their own have a section in that file.

#include "Support/IniFile.h"

#include <string>

struct Settings {
    // [CLIENT]
    std::string Name = "Client"; // shown in the captions of boxes, and part of screenshots' names
    int Depth = 32;              // bits of a pixel: 15, 16 or 32
    std::string Font;            // a font family or a file, used when a text's own font isn't installed

    // [LOGIN]
    std::string Address = "127.0.0.1";
    int Port = 6001;
    int GamePort = 6000; // the login server only sends the game server's address

    // [WEB]  Without an address the home page button does nothing.
    std::string HomePage;
    std::string ShopPage;

    // [REPORT]  Without a host no reports are sent.
    std::string ReportHost;
    std::string ReportAccount;
    std::string ReportPassword;
    std::string ReportFolder = "Orvex_report\\duskmere\\";

    // [DEVELOPERS]
    std::string Network; // the developers' network: an address whose first two numbers count
    int NetLog = 0;      // 1: log connection errors together with the bytes

    // [DATA]  Must match the data files and the servers.
    int TextMask = 0x5A;                 // XOR mask of the texts in data files
    int CostumeOffset = 100000;          // identifier in a costume's file minus the costume's number
    std::string MessageKey = "gravenok"; // key of the texts about skills that are encrypted
    std::string CipherTables;            // a file with both tables of the packet cipher

    // [PATCH]  A program is replaced only when its signature fits this public key, which has 64 hexadecimal
    // digits (Ed25519).
    std::string PublicKey;
};

Settings LoadSettings(const IniFile& file);
