#pragma once
// Starts other programs. The client doesn't wait for them, and no shell interprets the arguments.

#include <filesystem>
#include <string>
#include <vector>

// A relative path starts at the working folder. False when the program can't be started.
bool StartProgram(const std::filesystem::path& program, const std::vector<std::string>& arguments = {});

// Opens the address in the player's browser. Only http and https, since it can come from a server.
bool OpenWebPage(const std::string& address);

// Opens the file with the program that the desktop uses for its type.
bool OpenDocument(const std::filesystem::path& file);
