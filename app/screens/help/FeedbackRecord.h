#pragma once

#include <QJsonObject>
#include <QtQml/qqmlregistration.h>

/// A feedback as the service lists it. What a row lacks, or has in another type, stays empty.
struct FeedbackRecord {
    Q_GADGET
    QML_VALUE_TYPE(feedbackRecord)
    Q_PROPERTY(QString f_id MEMBER f_id)
    Q_PROPERTY(QString description MEMBER description)
    Q_PROPERTY(QString datetime MEMBER datetime)
    Q_PROPERTY(bool replied MEMBER replied)
    Q_PROPERTY(bool hasPicture MEMBER hasPicture)
    Q_PROPERTY(QString thumbnail MEMBER thumbnail)

public:
    QString f_id;
    QString description;
    QString datetime;
    bool replied = false;
    bool hasPicture = false;
    QString thumbnail; ///< the address of the first picture's small copy

    static FeedbackRecord read(const QJsonObject &row)
    {
        const QJsonValue firstPicture = row["thumbnail"][0];
        return {.f_id = row["f_id"].toString(),
                .description = row["description"].toString(),
                .datetime = row["datetime"].toString(),
                .replied = row["replied"].toDouble() > 0,
                .hasPicture = !firstPicture.isUndefined(),
                .thumbnail = firstPicture.toString()};
    }

    bool operator==(const FeedbackRecord &) const = default;
};
