#pragma once

#include "shell/PartBase.h"

class ChatPart;

/// The open panel of the chat: the emoji, or the phrases and a line to type. It keeps the typed text while it is
/// closed.
class ChatPanelPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool facesShown MEMBER m_facesShown NOTIFY changed)
    Q_PROPERTY(bool textShown MEMBER m_textShown NOTIFY changed)
    Q_PROPERTY(bool phrasesShown MEMBER m_phrasesShown NOTIFY changed)
    Q_PROPERTY(QStringList phrases READ phrases NOTIFY changed)
    Q_PROPERTY(QString typed READ typed WRITE setTyped NOTIFY typedChanged)

public:
    enum Type { FACE_TYPE = 1, TEXT_TYPE = 2 };

    explicit ChatPanelPart(ChatPart &chat);

    /// Any other type shows only the mask.
    void showSelectChatType(int type);
    /// Page 1 is the emoji, any other the phrases.
    void showSelectedPage(int page);

    /// Those of the own sex.
    QStringList phrases() const;
    QString typed() const { return m_typed; }
    /// Takes as much as may be sent.
    void setTyped(const QString &text);

public slots:
    void FaceClick(int face);
    void PhraseClick(int row);
    void SendClick();
    void MaskClick();

signals:
    void changed();
    void typedChanged();

private:
    void onDeactivate() override { hideIME(); }
    void hideIME();

    ChatPart &m_chat;
    bool m_facesShown = false;
    bool m_textShown = false;
    bool m_phrasesShown = true;
    QString m_typed;
};
