/*
 * Holds the feedback and the set of players with unread replies in memory, and writes both to the
 * data folder after each change. Feedback comes in through receive; reply answers it, called from
 * outside or by the timer that planReply sets, marks the player as unread and lights his red
 * point. The point is lit again when he comes online, until he closes it. An entry's id is its
 * place in m_received counted from 1, so entries may only be added at the end.
 */
#include "hall/web/FeedbackDesk.h"

#include "hall/DataFolder.h"
#include "hall/JsonLists.h"
#include "hall/Later.h"
#include "hall/web/SignedRequests.h"
#include "hall/web/WebPaths.h"
#include "model/HarmlessPicture.h"

#include <QBuffer>
#include <QDateTime>
#include <QImageReader>

namespace hall {

namespace {

constexpr auto storedName = "feedback";
constexpr auto standardReply = "Thank you for writing. We have read your feedback and are looking into it.";
constexpr QSize thumbnailSize(360, 360);
constexpr qint64 maxPixels = 64'000'000; // what a phone's camera makes

/// Each picture is stored by itself, so that it is written only once.
QString storedNameOfPicture(const QString &id)
{
    return "feedback-picture-" + id;
}

QString now()
{
    return QDateTime::fromMSecsSinceEpoch(Clock::sinceEpoch().count()).toString("yyyy-MM-dd HH:mm");
}

// Inserting an undefined value into a QJsonObject leaves the key out, so a reply without data has
// no "data" at all.
WebReply done(const QJsonValue &data = QJsonValue::Undefined)
{
    QJsonObject envelope{{"ret_code", WebReply::Done}, {"ret_msg", "ok"}};
    envelope.insert("data", data);
    return WebReply::json(envelope);
}

/// A PNG; empty if the bytes are no harmless picture.
QByteArray smallCopy(const QByteArray &picture)
{
    // Photographs and screenshots only: a drawing could name other files, or never end.
    static const QByteArrayList formats{"png", "jpeg", "gif", "bmp", "webp"};
    QByteArray harmless = harmlessPicture(picture);
    // The buffer reads from the array itself and doesn't copy it, so harmless has to live as long
    // as the reader.
    QBuffer source(&harmless);
    QImageReader reader(&source);
    if (!formats.contains(reader.format()))
        return {};
    const QSize size = reader.size();
    // The size is known before the pixels are decoded, so a small file that announces a vast
    // picture is turned away without the memory for it. The product is taken in 64 bits, as
    // 100,000 × 100,000 would overflow an int.
    if (size.isEmpty() || qint64(size.width()) * size.height() > maxPixels)
        return {};
    // The PNG carries no note of how the camera was held, so the turn is applied to the pixels.
    // The thumbnail's box is square and so fits a picture turned on its side too.
    reader.setAutoTransform(true);
    // Only a picture with a side above 360 is scaled: 4000 × 3000 becomes 360 × 270. A strip of
    // 20,000 × 10 would come out with a height of 0, which expandedTo raises to 1.
    if (size.boundedTo(thumbnailSize) != size)
        reader.setScaledSize(size.scaled(thumbnailSize, Qt::KeepAspectRatio).expandedTo({1, 1}));
    QBuffer copy;
    // A picture that can't be decoded is a null image, whose save fails, so it too ends as empty
    // bytes.
    return reader.read().save(&copy, "png") ? copy.data() : QByteArray();
}

} // namespace

FeedbackDesk::FeedbackDesk(WebServer &server, Switchboard &switchboard, Notices &notices, const Accounts &accounts,
                           DataFolder &data, Options options)
    : m_notices(notices), m_data(data), m_options(std::move(options))
{
    load();
    // A timer doesn't outlast the program, so feedback that was still waiting for its reply gets a
    // new one, with the full replyTime from now.
    for (const Feedback &feedback : std::as_const(m_received))
        planReply(feedback);

    // forKnownPlayers hands the wrapped handlers the player's id as their second argument, and
    // they go by that id for whose feedback it is.
    const auto guarded = [&](auto handler) {
        return forKnownPlayers(accounts, m_options.signingKey, SignedPart::Form, std::bind_front(handler, this));
    };
    server.post(WebPaths::feedbackUpload, guarded(&FeedbackDesk::receive));
    server.post(WebPaths::feedbackList, guarded(&FeedbackDesk::list));
    server.post(WebPaths::feedbackDetail, guarded(&FeedbackDesk::detail));
    server.get(WebPaths::feedbackThumbnail, std::bind_front(&FeedbackDesk::thumbnail, this));
    connect(&switchboard, &Switchboard::playerOnline, this, &FeedbackDesk::remind);
    connect(&notices, &Notices::redPointClosed, this, &FeedbackDesk::onRedPointClosed);
}

bool FeedbackDesk::reply(const QString &id, const QString &content)
{
    Feedback *feedback = find(id);
    if (!feedback)
        return false;
    feedback->replies.append(QJsonObject{{"content", content}, {"datetime", now()}});
    // Comes before save, so that the reply and its mark are written together, and before remind,
    // which does nothing for a player who isn't in the set.
    m_unread.insert(feedback->userId);
    save();
    remind(feedback->userId);
    return true;
}

WebReply FeedbackDesk::receive(const WebRequest &request, UserId player)
{
    // A refused feedback isn't added to the list, so its number goes to the next one.
    const Feedback feedback{.id = QString::number(m_received.size() + 1),
                            .userId = player,
                            .category = request.form["category"].toString(),
                            .contact = request.form["contact"].toString(),
                            .description = request.form["description"].toString(),
                            .datetime = now(),
                            .picture = request.files.value("images[0]")};
    if (feedback.description.isEmpty() || feedback.category.isEmpty())
        return WebReply::failure(WebReply::WrongContent, "description and category are needed");

    // JSON can't hold raw bytes, hence base64, which load undoes.
    if (!feedback.picture.isEmpty())
        m_data.save(storedNameOfPicture(feedback.id), {{"bytes", QString(feedback.picture.toBase64())}});
    m_received.append(feedback);
    save();
    // Comes after the append, because the planned reply finds the feedback in m_received by its
    // id.
    planReply(feedback);
    return done();
}

WebReply FeedbackDesk::list(const WebRequest &request, UserId player)
{
    // toInt gives 0 for a missing field or one that is no number, so the check below refuses these
    // too.
    const qsizetype limit = request.form["limit"].toInt();
    const qsizetype page = request.form["offset"].toInt();
    if (limit < 1 || page < 1)
        return WebReply::failure(WebReply::WrongContent, "limit and offset begin at 1");

    QVariantList rows;
    for (const Feedback &feedback : std::as_const(m_received)) {
        if (feedback.userId != player)
            continue;
        QStringList thumbnails;
        if (!feedback.picture.isEmpty())
            thumbnails << m_options.webAddress + WebPaths::feedbackThumbnail + "?fid=" + feedback.id;
        // Prepending turns the oldest-first list around, so the client gets the newest first.
        rows.prepend(QVariantMap{{"f_id", feedback.id},
                                 {"description", feedback.description},
                                 {"datetime", feedback.datetime},
                                 {"replied", feedback.replies.isEmpty() ? 0 : 1},
                                 {"thumbnail", thumbnails}});
    }
    // Despite its name, offset is a page number. With 25 rows, a limit of 10 and an offset of 3,
    // this takes the 5 rows from place 20 on; a page past the end is an empty list.
    return done(QJsonArray::fromVariantList(rows.mid((page - 1) * limit, limit)));
}

WebReply FeedbackDesk::detail(const WebRequest &request, UserId player)
{
    const Feedback *feedback = find(request.form["fid"].toString());
    // Another player's feedback gets the same answer as one that doesn't exist. Reading the
    // replies doesn't clear the unread mark; only closing the red point does.
    if (!feedback || feedback->userId != player)
        return WebReply::failure(WebReply::WrongContent, "unknown feedback");
    return done(feedback->replies);
}

WebReply FeedbackDesk::thumbnail(const WebRequest &request)
{
    const Feedback *feedback = find(request.query["fid"].toString());
    // The small copy is made anew for each request. An unknown fid and bytes that give no picture
    // both end in NotFound.
    const QByteArray png = feedback ? smallCopy(feedback->picture) : QByteArray();
    return png.isEmpty() ? WebReply{.status = WebReply::NotFound} : WebReply{.contentType = "image/png", .body = png};
}

// The pointer leads into m_received and may dangle once a feedback is appended, so it mustn't be
// kept.
FeedbackDesk::Feedback *FeedbackDesk::find(const QString &id)
{
    const auto found = std::ranges::find(m_received, id, &Feedback::id);
    return found == m_received.end() ? nullptr : &*found;
}

void FeedbackDesk::planReply(const Feedback &feedback)
{
    // The timer keeps the id and not the reference, since the list may have moved its entries by
    // the time it fires.
    if (m_options.repliesByItself && feedback.replies.isEmpty())
        Later::run(replyTime, this, [this, id = feedback.id] { reply(id, standardReply); });
}

void FeedbackDesk::remind(UserId player)
{
    if (m_unread.contains(player))
        m_notices.redPoint(player, Notices::Feedback, 1);
}

void FeedbackDesk::onRedPointClosed(UserId player, int type)
{
    // The type is tested first, so closing another kind of red point removes nothing. remove is
    // true only for a player who was in the set, so nothing is written without a change.
    if (type == Notices::Feedback && m_unread.remove(player))
        save();
}

void FeedbackDesk::load()
{
    const QJsonObject stored = m_data.load(storedName);
    for (const QJsonValue entry : stored["received"].toArray()) {
        const QString id = entry["id"].toString();
        // receive saves no picture entry for feedback that came without one, and the picture then
        // stays empty here.
        const QString picture = m_data.load(storedNameOfPicture(id)).value("bytes").toString();
        m_received.append({.id = id,
                           .userId = UserId(entry["player"].toInteger()),
                           .category = entry["category"].toString(),
                           .contact = entry["contact"].toString(),
                           .description = entry["description"].toString(),
                           .datetime = entry["datetime"].toString(),
                           .picture = QByteArray::fromBase64(picture.toLatin1()),
                           .replies = entry["replies"].toArray()});
    }
    for (const QJsonValue player : stored["unread"].toArray())
        m_unread.insert(UserId(player.toInteger()));
}

void FeedbackDesk::save() const
{
    QJsonArray received;
    for (const Feedback &feedback : m_received) {
        // The keys must match those that load reads. The picture is left out, as receive has
        // stored it under its own name.
        received.append(QJsonObject{{"id", feedback.id},
                                    {"player", qint64(feedback.userId)},
                                    {"category", feedback.category},
                                    {"contact", feedback.contact},
                                    {"description", feedback.description},
                                    {"datetime", feedback.datetime},
                                    {"replies", feedback.replies}});
    }

    m_data.save(storedName, {{"received", received}, {"unread", numbersOf(m_unread)}});
}

} // namespace hall
