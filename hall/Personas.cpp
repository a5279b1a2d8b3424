/*
 * Derives a name, sex and head picture from a number by arithmetic on a fixed table, so the same
 * number gives the same persona each time.
 */
#include "hall/Personas.h"

#include "hall/Accounts.h"
#include "hall/web/WebPaths.h"

#include <array>

namespace hall {

namespace {

// Sex and names belong to one picture, so a row must be changed as a whole.
struct Face {
    Account::Sex sex;
    std::array<const char *, 6> names;
};

// In the order of the head pictures, from 1; picture 0 is the client's own face.
constexpr Face faces[WebPaths::headCount] = {
    {Account::Woman, {"Priya", "Ananya", "Meera", "Kavya", "Isha", "Nandini"}},
    {Account::Man, {"Arjun", "Ravi", "Vikram", "Sanjay", "Aditya", "Nikhil"}},
    {Account::Man, {"Kabir", "Harpal", "Manjit", "Daljit", "Gurdev", "Jaspal"}},
    {Account::Woman, {"Zoya", "Amira", "Farah", "Layla", "Nadia", "Samira"}},
    {Account::Woman, {"Rhea", "Simran", "Tanya", "Natasha", "Kiran", "Maya"}},
    {Account::Man, {"Cyrus", "Farhan", "Victor", "Mohan", "Imran", "Joseph"}},
    {Account::Woman, {"Divya", "Lakshmi", "Revathi", "Anjali", "Padma", "Vidya"}},
    {Account::Man, {"Tenzin", "Karma", "Dorjee", "Nima", "Sangay", "Pasang"}},
    {Account::Woman, {"Pema", "Dolma", "Sonam", "Tara", "Yangchen", "Choden"}},
    {Account::Man, {"Karthik", "Samuel", "Murali", "Suresh", "Prakash", "Ganesh"}},
    {Account::Woman, {"Leela", "Usha", "Kamala", "Sarita", "Sudha", "Radha"}},
    {Account::Man, {"Rohan", "Dev", "Neil", "Ishaan", "Aryan", "Varun"}},
};

} // namespace

Persona personaNumber(size_t number)
{
    // Each number takes the next face, and each full round the next name. With 12 faces, number 13
    // has index 1 and round 1: Ravi with picture 2. Number 72 starts over with Priya.
    const size_t index = number % std::size(faces);
    const size_t round = number / std::size(faces);
    const Face &face = faces[index];
    return {face.names[round % face.names.size()], face.sex, WebPaths::head(int(index) + 1)};
}

} // namespace hall
