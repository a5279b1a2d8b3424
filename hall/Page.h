#pragma once

#include <QtGlobal>
#include <algorithm>
#include <span>
#include <vector>

namespace hall {

/// One page of a list, counted from 1. A page that the list doesn't have is empty.
template <typename Row>
struct Page {
    Page(const std::vector<Row> &all, qint64 number, qint64 wantedSize)
    {
        constexpr qint64 largest = 100;
        const qint64 size = std::clamp<qint64>(wantedSize, 1, largest);
        total = (std::ssize(all) + size - 1) / size;
        exists = number == 1 || (number > 1 && number <= total);
        if (exists) {
            const auto rest = std::span(all).subspan((number - 1) * size);
            rows.assign(rest.begin(), rest.begin() + std::min<qint64>(size, std::ssize(rest)));
        }
    }

    qint64 total = 0;
    bool exists = false;
    std::vector<Row> rows;
};

} // namespace hall
