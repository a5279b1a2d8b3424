/*
 * Holds what the player enters in the feedback form and hands it to FeedbackCenter to send. A
 * picture, whether from the album or from an unsent feedback, goes through selectImageCallBack(),
 * which loads a thumbnail in the background before the path joins the feedback. A sending reports
 * to onSendingEnded(), and only an accepted one marks the form as sent. Closing the form empties
 * it.
 */
#include "screens/help/AdviseFeedbackPart.h"

#include "device/NativeBridge.h"
#include "screens/help/AlbumPicture.h"
#include "screens/help/ProblemClassifyPart.h"
#include "shell/MyApp.h"

#include <QFileInfo>

AdviseFeedbackPart::AdviseFeedbackPart(PartBase *owner) : PageWithRecords(owner, "Help/AdviseFeedbackLayer") {}

void AdviseFeedbackPart::selectImageCallBack(const QString &path)
{
    if (path.isEmpty() || path == "error")
        return showToast(text("feedback_picture_failed"));
    if (!QFileInfo::exists(path))
        return showToast(text("feedback_picture_gone"));

    app().showLoading();
    // The new object replaces the context of an earlier load, whose late thumbnail can then no
    // longer take this picture's place.
    m_loading = std::make_unique<QObject>();
    AlbumPicture::loadThumbnail(path, m_loading.get(), [this, path](const QUrl &thumbnail) {
        app().hideLoading();
        if (thumbnail.isEmpty())
            showToast(text("feedback_picture_failed"));
        else
            showPrepareUploadImage(path, thumbnail);
    });
}

void AdviseFeedbackPart::onInputProblem(const QString &problem)
{
    // No signal here: the layout's field already has the words, and reads this value only as the
    // form opens.
    m_feedback.problem = problem;
}

void AdviseFeedbackPart::onProblemTooLong()
{
    showToast(text("feedback_too_long"));
}

void AdviseFeedbackPart::onInputContact(const QString &contact)
{
    m_feedback.contact = contact;
}

void AdviseFeedbackPart::onClickSelectProblem()
{
    click();
    openPage("ProblemClassifyPart",
             ProblemClassifyPart::Callback(std::bind_front(&AdviseFeedbackPart::setProblemClassify, this)));
}

void AdviseFeedbackPart::onClickAddImage()
{
    click();
    if (!app().bridge().getImageByAlbum(whileActive(), std::bind_front(&AdviseFeedbackPart::selectImageCallBack, this)))
        showToast(text("feedback_album_missing"));
}

void AdviseFeedbackPart::onClickRemoveImage()
{
    click(Sound::None);
    dropImage();
}

void AdviseFeedbackPart::onClickSendAdvise()
{
    click();
    if (m_feedback.problem.isEmpty())
        return showToast(text("feedback_no_text"));
    if (m_feedback.category.isEmpty())
        return showToast(text("feedback_choose_kind"));

    const auto onEnd = std::bind_front(&AdviseFeedbackPart::onSendingEnded, this);
    // send() refuses while another feedback is on its way, perhaps from an earlier opening of this
    // form; onEnd isn't called then.
    if (FeedbackCenter::of(app()).send(m_feedback, whileActive(), onEnd))
        app().showLoading();
    else
        showToast(text("feedback_sending"));
}

void AdviseFeedbackPart::onClickFinish()
{
    click(Sound::None);
    backEvent();
}

void AdviseFeedbackPart::prepare(const std::any &data)
{
    PageWithRecords::prepare(data);
    // Only for an opening. In an active form, takeUnsent() would replace what the player has
    // entered so far.
    if (!isActivate())
        m_feedback = FeedbackCenter::of(app()).takeUnsent();
}

void AdviseFeedbackPart::onActivate()
{
    // An unsent feedback brings only the path, so the thumbnail is made anew. The path is taken
    // out first and comes back once the picture has loaded; if the file has gone, the form stays
    // without one.
    if (const QString picture = std::exchange(m_feedback.imagePath, {}); !picture.isEmpty())
        selectImageCallBack(picture);
}

void AdviseFeedbackPart::onDeactivate()
{
    m_feedback = {};
    m_sent = false;
    // Comes last, since its changed() also tells the layout of the category and the sent mark
    // cleared above.
    dropImage();
}

void AdviseFeedbackPart::setProblemClassify(const QString &category)
{
    m_feedback.category = category;
    emit changed();
}

void AdviseFeedbackPart::showPrepareUploadImage(const QString &path, const QUrl &thumbnail)
{
    m_feedback.imagePath = path;
    m_thumbnail = thumbnail;
    emit changed();
}

void AdviseFeedbackPart::dropImage()
{
    // Ends a load still under way, or its thumbnail would bring the removed picture back.
    m_loading.reset();
    showPrepareUploadImage({}, {});
}

void AdviseFeedbackPart::onSendingEnded(const FeedbackCenter::Outcome &outcome)
{
    app().hideLoading();
    switch (outcome.kind) {
    case FeedbackCenter::Outcome::Accepted:
        showFeedbackSuccessUI();
        break;
    case FeedbackCenter::Outcome::Refused:
        openPart("LBTipsPart", Tips{.title_txt = text("feedback_refused_title"), .info_txt = outcome.words});
        break;
    case FeedbackCenter::Outcome::Failed:
        showToast(outcome.words, {}, ToastLength::LENGTH_LONG);
        break;
    }
}

void AdviseFeedbackPart::showFeedbackSuccessUI()
{
    // Set before dropImage(), whose changed() announces this too.
    m_sent = true;
    dropImage();
}
