/*
 * Talks to the feedback service: it fetches the lists and details of earlier feedback, and sends
 * new feedback in two steps. send() stores the feedback in m_sending and uploads the log;
 * onLogUpload() then uploads the feedback itself, and finish() ends the sending and reports. Both
 * uploads run in the center's own context, so they outlive the form. If the form has closed by the
 * end, a toast tells the outcome and a feedback that wasn't accepted waits in m_unsent.
 */
#include "screens/help/FeedbackCenter.h"

#include "device/NativeBridge.h"
#include "model/Clock.h"
#include "model/WholeFile.h"
#include "model/account/GameUser.h"
#include "model/setup/AnalyticsEventConfig.h"
#include "model/setup/Constants.h"
#include "model/setup/Deployment.h"
#include "model/setup/HttpConfig.h"
#include "model/texts/LangUtil.h"
#include "shell/MyApp.h"
#include "shell/PartBase.h"

#include <QFileInfo>
#include <QJsonArray>
#include <QJsonDocument>
#include <QMimeDatabase>

namespace {

constexpr qsizetype mostRows = 200; // far above honest use

/// The services may send more bytes behind their JSON. Empty if the body doesn't begin with a whole object.
QJsonObject firstObject(const QByteArray &body)
{
    QJsonParseError error;
    const QJsonDocument whole = QJsonDocument::fromJson(body, &error);
    // The offset tells where the extra bytes begin, so the part before it is parsed again by
    // itself.
    if (error.error == QJsonParseError::GarbageAtEnd)
        return QJsonDocument::fromJson(body.left(error.offset)).object();
    return whole.object();
}

/// A text without bounds would take seconds to lay out.
QJsonObject withShortTexts(QJsonObject row)
{
    for (QJsonValueRef value : row) {
        if (value.isString())
            value = value.toString().left(longestNotice);
    }
    return row;
}

QString messageOr(const QJsonObject &envelope, const QString &fallback)
{
    const QString message = envelope["ret_msg"].toString();
    // A message of nothing but spaces counts as none.
    return message.trimmed().isEmpty() ? fallback : message;
}

} // namespace

FeedbackCenter::FeedbackCenter(MyApp &app) : QObject(&app.rootPart()), m_app(app)
{
    connect(&app.getGameUser(), &GameUser::profileChanged, this, [this] {
        // Once the uid is 0, the kept feedback goes, so that the next user doesn't find it in his
        // form.
        if (m_app.getGameUser().uid() == 0)
            m_unsent = {};
    });
}

FeedbackCenter &FeedbackCenter::of(MyApp &app)
{
    // The constructor makes the center a child of the root part. That is how the next call finds
    // it, and why nobody else has to delete it.
    auto *center = app.rootPart().findChild<FeedbackCenter *>(QString(), Qt::FindDirectChildrenOnly);
    return center ? *center : *new FeedbackCenter(app);
}

void FeedbackCenter::refreshFeedbackList(qint64 uid, int limit, int offset, QObject *context, AnswerCallback callback)
{
    fetch("request_feedback_list", "feedback/list", {{"uid", uid}, {"limit", limit}, {"offset", offset}}, context,
          std::move(callback));
}

void FeedbackCenter::refreshFeedbackDetail(qint64 uid, const QString &fid, QObject *context, AnswerCallback callback)
{
    fetch("request_feedback_detail", "feedback/detail", {{"uid", uid}, {"fid", fid}}, context, std::move(callback));
}

bool FeedbackCenter::send(const Feedback &feedback, QObject *form, OutcomeCallback callback)
{
    // One sending at a time, since m_sending has room for one. The caller learns of it by the
    // false alone; his callback is dropped.
    if (m_sending)
        return false;
    // The uid is taken now, as another user may be there when the sending ends.
    m_sending = Sending{m_app.getGameUser().uid(), feedback, form, std::move(callback)};
    executeUploadLogFile();
    return true;
}

Feedback FeedbackCenter::takeUnsent()
{
    // Handed out once: the exchange leaves an empty feedback behind.
    return std::exchange(m_unsent, {});
}

void FeedbackCenter::fetch(const QString &tag, const QString &path, const WebQuery &form, QObject *context,
                           AnswerCallback callback)
{
    m_app.http().postForm(tag, address(path), withSign(form), context,
                          [this, callback](int code, const QByteArray &body) {
                              if (callback)
                                  callback(readAnswer(code, body));
                          });
}

FeedbackCenter::Answer FeedbackCenter::readAnswer(int code, const QByteArray &body) const
{
    if (code != HTTP_STATE_SUCCESS)
        return {.failure = text("feedback_http_error", {code})};
    const QJsonObject envelope = firstObject(body);
    // A missing ret_code is no 0 either, so a body that isn't JSON, for which firstObject() gives
    // an empty object, ends here too.
    if (envelope["ret_code"] != 0)
        return {.failure = messageOr(envelope, text("load_failed"))};
    if (!envelope["data"].isArray())
        return {.failure = text("load_failed")};

    Answer answer{.ok = true};
    for (const QJsonValue row : envelope["data"].toArray()) {
        // Entries that are no objects are skipped, and so is whatever comes after the first 200
        // rows.
        if (row.isObject() && answer.rows.size() < mostRows)
            answer.rows << withShortTexts(row.toObject());
    }
    return answer;
}

void FeedbackCenter::executeUploadLogFile()
{
    m_app.http().UpLoadLogFile(quint32(m_sending->uid), "upload_file_log" + QString::number(Clock::secondsSinceEpoch()),
                               this, std::bind_front(&FeedbackCenter::onLogUpload, this));
}

void FeedbackCenter::onLogUpload(UploadType type, const QByteArray &data)
{
    switch (type) {
    case UploadType::UploadNone:
    case UploadType::UploadProgress:
        // Neither is the end of the log's upload, so the feedback goes on waiting.
        return;
    case UploadType::UploadError:
        m_app.showToast(text("feedback_log_failed"));
        break;
    case UploadType::UploadingForPre: // the log is on its way for somebody else, and its end isn't told here
        m_app.showToast(text("feedback_log_sending"));
        break;
    case UploadType::UploadSucceed: {
        const QJsonObject reply = firstObject(data);
        // The answer may name its result either way; "code" goes first if both are there.
        const QJsonValue code = reply[reply.contains("code") ? "code" : "ret_code"];
        if (code.isUndefined())
            m_app.showToast(text("feedback_log_answer"));
        else if (code == 0)
            m_app.bridge().analyticsEvent(AnalyticsEventConfig::SEND_FANKUI);
        break;
    }
    }
    // Reached after success and failure alike: trouble with the log is told in a toast but never
    // holds up the feedback.
    uploadAdviseFeedback();
}

void FeedbackCenter::uploadAdviseFeedback()
{
    // Refers into m_sending, which finish() empties, so it must not be used after that call.
    const Feedback &feedback = m_sending->feedback;
    std::optional<HttpManager::File> picture;
    if (!feedback.imagePath.isEmpty()) {
        const QByteArray bytes = readWholeFile(feedback.imagePath);
        // The file is read only now and may have gone since it was chosen. The sending then fails,
        // rather than going out without the picture.
        if (bytes.isEmpty())
            return finish({Outcome::Failed, text("feedback_picture_gone")});
        picture = HttpManager::File{"images[0]", QFileInfo(feedback.imagePath).fileName(),
                                    QMimeDatabase().mimeTypeForData(bytes).name().toLatin1(), bytes};
    }

    const WebQuery form{{"category", feedback.category},
                        {"uid", m_sending->uid},
                        {"contact", feedback.contact},
                        {"description", feedback.problem}};
    // Progress is passed over; anything else but success counts as a failure, so that m_sending is
    // freed for the next feedback.
    m_app.http().upload("uploadFeedback", address("feedback/receive"), withSign(form), picture, this,
                        [this](UploadType type, const QByteArray &data) {
                            if (type == UploadType::UploadSucceed)
                                finish(readOutcome(data));
                            else if (type != UploadType::UploadProgress)
                                finish({Outcome::Failed, text("feedback_failed")});
                        });
}

FeedbackCenter::Outcome FeedbackCenter::readOutcome(const QByteArray &body) const
{
    const QJsonObject envelope = firstObject(body);
    const QJsonValue code = envelope["ret_code"];
    // Without a number there is no verdict from the service: a missing ret_code, or the string
    // "0", makes this Failed and not Refused.
    if (!code.isDouble())
        return {Outcome::Failed, text("feedback_answer")};
    if (code == 0)
        return {Outcome::Accepted, text("feedback_done_text")};
    return {Outcome::Refused,
            text("feedback_refused_text", {code.toInteger(), messageOr(envelope, text("feedback_failed"))})};
}

void FeedbackCenter::finish(const Outcome &outcome)
{
    // Emptied before anything is reported, so the callback may start the next sending at once.
    // There must be a sending under way here.
    const Sending ended = *std::exchange(m_sending, std::nullopt);
    // An open form still has its input and shows the outcome itself, so nothing is kept and no
    // toast comes from here.
    if (ended.form)
        return ended.callback ? ended.callback(outcome) : void();
    // Refused and failed feedback are both kept, but only if the user who sent it is still the
    // current one.
    if (outcome.kind != Outcome::Accepted && ended.uid == m_app.getGameUser().uid())
        m_unsent = ended.feedback;
    m_app.showToast(outcome.words, {}, ToastLength::LENGTH_LONG);
}

QUrl FeedbackCenter::address(const QString &path) const
{
    return QUrl(m_app.httpConfig().url(HttpConfig::FEEDBACK, path));
}

WebQuery FeedbackCenter::withSign(WebQuery form) const
{
    return form.sign(m_app.deployment().requestSigningKey, {}, EmptyValues::LeftOut);
}

QString FeedbackCenter::text(const QString &key, const QVariantList &values) const
{
    return m_app.texts().text(key, values);
}
