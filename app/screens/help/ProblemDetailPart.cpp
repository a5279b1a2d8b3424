#include "screens/help/ProblemDetailPart.h"

ProblemDetailPart::ProblemDetailPart(PartBase *owner) : HelpPage(owner, "Help/ProblemDetailLayer") {}

void ProblemDetailPart::prepare(const std::any &data)
{
    m_problem = dataOr<Problem>(data);
    emit changed();
}
