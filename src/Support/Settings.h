#pragma once
// What differs from one server and one installation to the next: Client.ini in the game's folder. What it
// doesn't say has the value below. Features that remember something of their own keep a section of that file.

#include "Support/IniFile.h"

#include <string>

struct Settings {
    // [CLIENT]
    std::string Name = "Client"; // in the captions of boxes and the names of pictures
    int Depth = 32;              // bits of a pixel: 15, 16 or 32
    int EmulationOnly = 0;       // 1: the picture is shown without the graphics card
    std::string Font;            // a family or a file, for texts whose own font isn't installed

    // [LOGIN]
    std::string Address = "127.0.0.1";
    int Port = 6001;
    int GamePort = 6000; // the login server names the game server's address only

    // [WEB]  Without an address the button opens nothing.
    std::string HomePage;
    std::string ShopPage;

    // [REPORT]  Without a host nothing is sent.
    std::string ReportHost;
    std::string ReportAccount;
    std::string ReportPassword;
    std::string ReportFolder = "Orvex_report\\duskmere\\";

    // [DEVELOPERS]
    std::string Network; // an address of theirs, whose first two numbers count; without it nobody is in-house
    int NetLog = 0;      // 1 writes down what goes wrong on the connections, with its bytes

    // [DATA]  What the data files and the servers were made with.
    int TextMask = 0x5A;                 // hides the texts of data files
    int CostumeOffset = 100000;          // between a costume's number and the identifier in its file
    std::string MessageKey = "gravenok"; // of enciphered message texts
    std::string CipherTables;            // a file with both tables of the packet cipher

    // [PATCH]  Programs are replaced only when they carry a signature that fits this key, 64 hexadecimal
    // digits (Ed25519).
    std::string PublicKey;
};

Settings LoadSettings(const IniFile& file);
