#pragma once

#include "shell/PartBase.h"
#include "table/panels/distances/PlayerDistances.h"

/// How far the others are from the player himself. It lies over the GpsPart and shows that one's answer.
class GpsSelfPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QVariantList rows MEMBER m_rows NOTIFY changed) ///< words, head, distance

public:
    static constexpr char id[] = "GpsSelfPart";
    struct Data {
        PlayerDistances distances;
        qint64 playerIndex = 0;
    };

    explicit GpsSelfPart(PartBase *owner);

public slots:
    void CloseClick();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;

    QVariantList m_rows;
};
