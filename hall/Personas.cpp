#include "hall/Personas.h"

#include "hall/Accounts.h"
#include "hall/web/WebPaths.h"

#include <array>

namespace hall {

namespace {

struct Face {
    Account::Sex sex;
    std::array<const char *, 4> names;
};

// In the order of the head pictures, from 1; picture 0 is the client's own face.
constexpr Face faces[WebPaths::headCount] = {
    {Account::Woman, {"Priya", "Ananya", "Meera", "Kavya"}}, {Account::Man, {"Arjun", "Ravi", "Vikram", "Sanjay"}},
    {Account::Man, {"Kabir", "Harpal", "Manjit", "Daljit"}}, {Account::Woman, {"Zoya", "Amira", "Farah", "Layla"}},
    {Account::Woman, {"Nora", "Clara", "Maeve", "Ida"}},     {Account::Man, {"Victor", "Anton", "Hugo", "Emil"}},
    {Account::Woman, {"Amara", "Nia", "Imani", "Zuri"}},     {Account::Man, {"Kenji", "Jun", "Tenzin", "Minh"}},
    {Account::Woman, {"Mei", "Hana", "Yuna", "Linh"}},       {Account::Man, {"Kofi", "Samuel", "Idris", "Tayo"}},
    {Account::Woman, {"Leela", "Rosa", "Kamala", "Elena"}},  {Account::Man, {"Finn", "Oscar", "Leo", "Jonas"}},
};

} // namespace

Persona personaNumber(size_t number)
{
    const size_t index = number % std::size(faces);
    const size_t round = number / std::size(faces);
    const Face &face = faces[index];
    return {face.names[round % face.names.size()], face.sex, WebPaths::head(int(index) + 1)};
}

} // namespace hall
