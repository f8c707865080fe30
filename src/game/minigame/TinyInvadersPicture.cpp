/*
 * Paints the game's picture into m_mainTexture from small sprites written as text. Draw clears the
 * texture and puts down missiles, invaders and ship; DrawFinalScreen puts lines of letters on a
 * taller one. Both pass their shapes through DrawSprite and end with ShowPicture, which hands the
 * texture to the material, so texture and material must exist beforehand.
 */
#include "game/minigame/TinyInvaders.h"

#include <algorithm>

using engine::Colour;

namespace
{

constexpr Colour ShipColour{1, 0.11f, 0.11f, 1};
constexpr Colour InvaderColour{0.1254f, 1, 0.1254f, 1};

constexpr std::string_view ShipRows = ".##. #### #..#";
constexpr std::string_view InvaderRows = "#.# ### .#.";
constexpr std::string_view HitRows = "#.# #.# ...";
constexpr std::string_view ExplodedRows = "..# #.. ...";
constexpr std::string_view MissileRows = "# #";

// Five rows of three for each letter of the final screen. Any other character yields an empty
// view: nothing is drawn, yet DrawLine still moves on.
constexpr std::string_view LetterRows(char letter)
{
    switch (letter)
    {
    case 'a':
        return "### #.# ### #.# #.#";
    case 'b':
        return "### #.# ### #.# ###";
    case 'e':
        return "### #.. ### #.. ###";
    case 'g':
        return "### #.. #.. #.# ###";
    case 'h':
        return "#.# #.# ### #.# #.#";
    case 'i':
        return ".#. .#. .#. .#. .#.";
    case 'k':
        return "#.. #.# ##. #.# #.#";
    case 'n':
        return "### #.# #.# #.# #.#";
    case 'o':
        return "### #.# #.# #.# ###";
    case 'r':
        return "### #.# ### ##. #.#";
    case 't':
        return "### .#. .#. .#. .#.";
    case 'u':
        return "#.# #.# #.# #.# ###";
    case 'y':
        return "#.# .#. .#. .#. .#.";
    default:
        return {};
    }
}

} // namespace

void TinyInvaders::DrawSprite(std::string_view rows, int x, int y, const Colour& colour)
{
    // The text begins with the top row while y grows upwards, so the start lies one row up for
    // each blank: "# #" at y 10 sets y 11, then y 10.
    y += static_cast<int>(std::ranges::count(rows, ' '));
    int column = x;
    for (const char mark : rows)
    {
        if (mark == '#')
            m_mainTexture->Set(column, y, colour);
        ++column;
        if (mark == ' ')
        {
            column = x;
            --y;
        }
    }
}

void TinyInvaders::Draw()
{
    // What is drawn later covers what is there, so the ship ends on top.
    m_mainTexture->Fill(Colour::Black());
    for (const Pixel& missile : m_missiles)
        DrawMissile(missile);
    for (const Invader& invader : m_invaders)
        DrawInvader(invader);
    DrawShip();
    ShowPicture();
}

void TinyInvaders::DrawShip()
{
    // The ship's x is its rightmost column: at x 10 it covers 7 to 10. An invader, three wide, is
    // shifted by 2 for the same reason.
    DrawSprite(ShipRows, m_ship.x - 3, m_ship.y, ShipColour);
}

void TinyInvaders::DrawMissile(const Pixel& missile)
{
    DrawSprite(MissileRows, missile.x, missile.y, Colour::White());
}

void TinyInvaders::DrawInvader(const Invader& invader)
{
    const std::string_view rows = invader.state == Invader::State::Normal ? InvaderRows
                                  : invader.state == Invader::State::Hit  ? HitRows
                                                                          : ExplodedRows;
    DrawSprite(rows, invader.x - 2, invader.y, InvaderColour);
}

void TinyInvaders::DrawFinalScreen()
{
    // Replaced only while it has the game's size, so later calls reuse the tall one. With the
    // default m_textBottom the top line fills rows 80 to 84, beyond the game's 64.
    if (m_mainTexture->Width() == SCREEN_WIDTH && m_mainTexture->Height() == SCREEN_HEIGHT)
        m_mainTexture = std::make_unique<engine::FloatTexture>(SCREEN_WIDTH, SCREEN_HEIGHT * 2, Colour::Black());
    m_mainTexture->Fill(Colour::Black());
    DrawLine("you", m_textLeft + 20, m_textBottom + 20);
    DrawLine("are", m_textLeft + 20, m_textBottom + 10);
    DrawLine("breathtaking", m_textLeft, m_textBottom);
    ShowPicture();
}

void TinyInvaders::DrawLine(std::string_view text, int x, int y)
{
    // Three columns for the letter and one left free.
    constexpr int Advance = 4;
    for (const char letter : text)
    {
        DrawLetter(letter, x, y);
        x += Advance;
    }
}

void TinyInvaders::DrawLetter(char letter, int x, int y)
{
    DrawSprite(LetterRows(letter), x, y, Colour::White());
}

void TinyInvaders::ShowPicture()
{
    // Set after each drawing, because DrawFinalScreen may have put a new texture in the old one's
    // place.
    m_material->Values().Set("_MainTex", m_mainTexture.get());
}
