#pragma once

#include "net/HttpManager.h"

#include <QJsonObject>

class MyApp;

/// What the player has put into the form.
struct Feedback {
    QString problem;
    QString contact;
    QString category;
    QString imagePath; ///< empty without a picture
};

/// The client's link to the feedback service. There is one for the application, so that a sending outlives its form.
class FeedbackCenter : public QObject {
    Q_OBJECT

public:
    struct Answer {
        bool ok = false;
        QList<QJsonObject> rows;
        QString failure; ///< for the player; never empty after a failure
    };
    struct Outcome {
        enum Kind { Accepted, Refused, Failed };
        Kind kind = Failed;
        QString words; ///< for the player
    };
    using AnswerCallback = std::function<void(const Answer &)>;
    using OutcomeCallback = std::function<void(const Outcome &)>;

    /// Made on first use.
    static FeedbackCenter &of(MyApp &app);

    /// Both end, unreported, with their `context`.
    void refreshFeedbackList(qint64 uid, int limit, int offset, QObject *context, AnswerCallback callback);
    void refreshFeedbackDetail(qint64 uid, const QString &fid, QObject *context, AnswerCallback callback);

    /// Uploads the log and then the feedback. Once `form` has gone, the outcome is a toast. False, and nothing
    /// happens, while an earlier sending runs.
    bool send(const Feedback &feedback, QObject *form, OutcomeCallback callback);
    /// What failed after its form had gone, for the next form: once, and not after a logout.
    Feedback takeUnsent();

private:
    struct Sending {
        qint64 uid = 0; ///< of who wrote it, even if he logs out meanwhile
        Feedback feedback;
        QPointer<QObject> form;
        OutcomeCallback callback;
    };

    explicit FeedbackCenter(MyApp &app);

    void fetch(const QString &tag, const QString &path, const WebQuery &form, QObject *context,
               AnswerCallback callback);
    Answer readAnswer(int code, const QByteArray &body) const;

    void executeUploadLogFile();
    void onLogUpload(UploadType type, const QByteArray &data);
    void uploadAdviseFeedback();
    Outcome readOutcome(const QByteArray &body) const;
    void finish(const Outcome &outcome);

    QUrl address(const QString &path) const;
    WebQuery withSign(WebQuery form) const;
    QString text(const QString &key, const QVariantList &values = {}) const;

    MyApp &m_app;
    std::optional<Sending> m_sending;
    Feedback m_unsent;
};
