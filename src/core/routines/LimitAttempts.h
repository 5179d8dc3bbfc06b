#pragma once

#include <string>

#include "core/Engine.h"

namespace quib {

/// For loops that try until they succeed, but must end even if they never do:
///
///     for (int attempt : LimitAttempts::To(100, "finding a free cell"))
///         if (TryCell(...)) break;
///
/// One more attempt throws.
class LimitAttempts {
public:
    static LimitAttempts To(int maxAttempts, std::string description) {
        return {maxAttempts, std::move(description)};
    }

    struct End {};
    class Attempt {
    public:
        int operator*() const { return index; }
        Attempt& operator++() {
            limit.Expect(++index);
            return *this;
        }
        bool operator==(End) const { return false; }

    private:
        friend class LimitAttempts;
        explicit Attempt(const LimitAttempts& limit) : limit(limit) { limit.Expect(0); }

        const LimitAttempts& limit;
        int index = 0;
    };

    Attempt begin() const { return Attempt(*this); }
    End end() const { return {}; }

private:
    LimitAttempts(int maxAttempts, std::string description)
        : maxAttempts(maxAttempts), description(std::move(description)) {}

    void Expect(int attempt) const;

    int maxAttempts;
    std::string description;
};

}  // namespace quib
