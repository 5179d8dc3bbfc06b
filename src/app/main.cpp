/*
 * Turns the command line into an exit code: help and version end early with 0, and an unreadable
 * line, a failed run or an exception gives 1.
 */
#include <cstdio>
#include <exception>

#include "app/App.h"

int main(int count, char** arguments) {
    auto line = quib::CommandLine::Read(count, arguments);
    if (!line) return 1;
    if (line->wantsHelp) {
        quib::CommandLine::PrintHelp();
        return 0;
    }
    try {
        if (line->wantsVersion) {
            quib::App::PrintVersion();
            return 0;
        }
        return quib::App(*line).Run() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The game can't run: %s\n", error.what());
        return 1;
    }
}
