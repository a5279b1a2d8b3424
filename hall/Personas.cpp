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
    {Account::Woman, {"Priya", "Ananya", "Meera", "Kavya"}},
    {Account::Man, {"Arjun", "Ravi", "Vikram", "Sanjay"}},
    {Account::Man, {"Kabir", "Harpal", "Manjit", "Daljit"}},
    {Account::Woman, {"Zoya", "Amira", "Farah", "Layla"}},
    {Account::Woman, {"Rhea", "Simran", "Tanya", "Natasha"}},
    {Account::Man, {"Cyrus", "Farhan", "Victor", "Mohan"}},
    {Account::Woman, {"Divya", "Lakshmi", "Revathi", "Anjali"}},
    {Account::Man, {"Tenzin", "Karma", "Dorjee", "Nima"}},
    {Account::Woman, {"Pema", "Dolma", "Sonam", "Tara"}},
    {Account::Man, {"Karthik", "Samuel", "Murali", "Suresh"}},
    {Account::Woman, {"Leela", "Usha", "Kamala", "Sarita"}},
    {Account::Man, {"Rohan", "Dev", "Neil", "Ishaan"}},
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
