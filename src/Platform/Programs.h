#pragma once
// Other programs, started beside the client. Nobody waits for them, and no shell reads what is passed on.

#include <filesystem>
#include <string>
#include <vector>

// A relative path counts from the working folder. False when the program can't be started.
bool StartProgram(const std::filesystem::path& program, const std::vector<std::string>& arguments = {});

// In the player's browser. Only for http and https: an address can come from a server.
bool OpenWebPage(const std::string& address);

// With the program that the desktop has for such files.
bool OpenDocument(const std::filesystem::path& file);
