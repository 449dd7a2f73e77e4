/*
 * Checks the vector font that the engine draws its text with: that it covers the letters of many
 * European languages, that digits share one width, and that outlines are well formed. The tests
 * share one loaded font and ask it for outlines, advances and kerning. Width lays out a text as a
 * line, while Area and Surrounds judge the direction and place of contours, which decide between
 * stroke and hole.
 */
namespace Marchwyn.Tests.Engine;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Lettering;
using Xunit;

public sealed class LetteringTests
{
    private static readonly VectorFont Font = VectorFont.Load(ContentLocator.Find());

    [Theory]
    [InlineData("Albanian", "ÇËçë")]
    [InlineData("Catalan, Spanish, Portuguese", "ÀÁÂÃÇÉÈÊÍÏÑÓÒÔÕÚÜàáâãçéèêíïñóòôõúü·¿¡")]
    [InlineData("Croatian, Slovene, Czech, Slovak", "ÁÄČĆĎĐÉĚÍĹĽŇÓÔŔŘŠŤÚŮÝŽáäčćďđéěíĺľňóôŕřšťúůýž")]
    [InlineData("Danish, Faroese, Icelandic, Norwegian, Swedish", "ÁÅÄÆÐÉÍÓÖØÚÝÞáåäæðéíóöøúýþ")]
    [InlineData("Dutch, English, French", "ÀÂÆÇÉÈÊËÎÏĲÔŒÙÛÜŸàâæçéèêëîïĳôœùûüÿ«»‹›’–—…")]
    [InlineData("Esperanto, Maltese, Turkish, Azerbaijani", "ĈĊĜĠĞĤĦĴÎİŞŜŬÛŻƏĉċĝġğĥħĵîışŝŭûżə")]
    [InlineData("Estonian, Finnish, Latvian, Lithuanian", "ĀĄČĒĖĘĢĪĮĶĻŅŖÕÖŠŪŲŽāąčēėęģīįķļņŗõöšūųž")]
    [InlineData("German, Hungarian", "ÄÁÉÍÖÓŐÜÚŰẞäáéíöóőüúűß„“‚‘€%&")]
    [InlineData("Irish, Welsh, Scottish", "ÁÀÂÉÈÊÍÌÎÏÓÒÔÚÙÛŴẂẀẄŶỲÝáàâéèêíìîïóòôúùûŵẃẁẅŷỳý£")]
    [InlineData("Polish, Romanian, Sami", "ĄĆĘŁŃÓŚŹŻĂÂÎȘȚĐŊŦǤǦǨƷǮąćęłńóśźżăâîșțđŋŧǥǧǩʒǯ")]
    public void European_languages_are_written_with_our_own_letters(string languages, string letters)
    {
        // Being listed in the font is not enough; a letter without contours would be invisible and
        // counts as missing. All gaps are collected first, so that one failure names every missing
        // letter of the row.
        string missing = string.Concat(
            letters.Where(letter => !Font.Has(letter) || Font.Outline(letter, FontWeight.Heavy).Contours.Count == 0)
        );

        Assert.True(missing.Length == 0, $"{languages}: {missing}");
    }

    /// <summary>
    /// If digits differed in width, a centred clock would jitter with each second. The times bring
    /// various digits next to each other and to the colon, so kerning is covered as well.
    /// </summary>
    [Theory]
    [InlineData(FontWeight.Text)]
    [InlineData(FontWeight.Outlined)]
    [InlineData(FontWeight.Heavy)]
    public void A_running_clock_stands_still(FontWeight weight)
    {
        float width = Width("00:00", weight);

        foreach (string time in new[] { "11:11", "04:57", "23:17", "09:48", "10:36", "12:21" })
            Assert.Equal(width, Width(time, weight), 5);
    }

    [Theory]
    [InlineData(FontWeight.Text)]
    [InlineData(FontWeight.Heavy)]
    public void Outlines_are_closed_and_solid(FontWeight weight)
    {
        foreach (int letter in Font.CodePoints)
        {
            var outline = Font.Outline(letter, weight);

            foreach (var edge in outline.Contours)
            {
                // Area below relies on this: it adds no closing edge, so the last point has to
                // meet the first.
                Assert.True(edge.IsClosed && Vector2.Distance(edge.Start, edge.End) < 1e-4f, $"{(char)letter} is open");
                // One sum tests three coordinates at once, since a NaN or an infinity in any of
                // them survives the addition.
                Assert.All(
                    edge.Segments,
                    step => Assert.True(float.IsFinite(step.Control1.X + step.Control2.Y + step.End.X))
                );
            }

            // strokes run clockwise, only holes the other way: reversed, a stroke would be a hole in its neighbours
            var holes = outline.Contours.Where(edge => Area(edge) > 0).ToList();
            // A contour that runs like a hole is accepted only if a larger one of the opposite
            // direction lies around it.
            Assert.True(
                holes.All(hole => outline.Contours.Any(ring => -Area(ring) > Area(hole) && Surrounds(ring, hole))),
                $"{(char)letter} has a stroke that runs the wrong way"
            );
        }
    }

    private static float Width(string text, FontWeight weight)
    {
        float width = 0;
        for (int i = 0; i < text.Length; i++)
        {
            // 0 stands for no neighbour at either end of the text.
            int before = i > 0 ? text[i - 1] : 0,
                after = i + 1 < text.Length ? text[i + 1] : 0;
            int letter = VectorFont.ContextualForm(before, text[i], after);
            width += Font.Advance(letter, weight) + Font.Kerning(before, letter, weight);
        }

        return width;
    }

    // twice the signed area, positive for counter-clockwise contours
    private static float Area(GlyphPath edge)
    {
        float area = 0;
        var last = edge.Start;
        for (int i = 0; i < edge.Segments.Count; i++)
        for (int k = 1; k <= 4; k++)
        {
            var next = edge.Segments[i].At(edge.StartOf(i), k / 4f);
            area += last.X * next.Y - last.Y * next.X;
            last = next;
        }

        return area;
    }

    /// <summary>
    /// Compares extents only: each end point of the hole needs ring points further left, right,
    /// down and up.
    /// </summary>
    private static bool Surrounds(GlyphPath ring, GlyphPath hole) =>
        hole.Segments.All(step =>
            ring.Segments.Any(point => point.End.X < step.End.X)
            && ring.Segments.Any(point => point.End.X > step.End.X)
            && ring.Segments.Any(point => point.End.Y < step.End.Y)
            && ring.Segments.Any(point => point.End.Y > step.End.Y)
        );
}
