/*
 * Decides what the chat panel shows and passes what the player picks or types to ChatPart. A face
 * or phrase closes the panel before it is sent, while the typed line is sent first and emptied
 * only on success, so a failed attempt leaves it for the next opening.
 */
#include "table/dormant/talk/ChatPanelPart.h"

#include "model/account/GameUser.h"
#include "model/texts/LangUtil.h"
#include "protocol/TableTalk.h"
#include "shell/MyApp.h"
#include "table/dormant/talk/ChatPart.h"

#include <QGuiApplication>
#include <QInputMethod>

ChatPanelPart::ChatPanelPart(ChatPart &chat) : PartBase(&chat), m_chat(chat)
{
    setLayout("Table/ChatPanelLayer", Place::Dialog);
}

void ChatPanelPart::showSelectChatType(int type)
{
    m_facesShown = type == FACE_TYPE;
    m_textShown = type == TEXT_TYPE;
    m_phrasesShown = true;
    emit changed();
    activate();
}

void ChatPanelPart::showSelectedPage(int page)
{
    m_facesShown = page == FACE_TYPE;
    m_phrasesShown = !m_facesShown;
    emit changed();
}

QStringList ChatPanelPart::phrases() const
{
    return app().texts().texts(ChatPart::phrasesKey(app().getGameUser().sex()));
}

void ChatPanelPart::setTyped(const QString &text)
{
    // Counted in whole code points, not UTF-16 units: an emoji made of a surrogate pair counts as
    // one and is never cut in half.
    m_typed = QString::fromStdU32String(text.toStdU32String().substr(0, TableTalk::longestText));
    emit typedChanged(); // also when it is the same: the field must drop what is too much
}

void ChatPanelPart::FaceClick(int face)
{
    click();
    deactivate();
    m_chat.sendTalkingInGameMsg(TableTalk::Face, face);
}

void ChatPanelPart::PhraseClick(int row)
{
    click();
    deactivate();
    // The words travel with the row, because the receiving side shows the text and looks up the
    // voice by it.
    m_chat.sendTalkingInGameMsg(TableTalk::Phrase, row, phrases().value(row));
}

void ChatPanelPart::SendClick()
{
    click();
    if (!m_typed.isEmpty() && m_chat.sendTalkingInGameMsg(TableTalk::TypedText, {}, m_typed))
        setTyped({});
    deactivate();
}

void ChatPanelPart::MaskClick()
{
    click(Sound::Close);
    deactivate();
}

void ChatPanelPart::hideIME()
{
    QGuiApplication::inputMethod()->hide();
}
