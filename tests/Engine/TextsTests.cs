/*
 * Checks the reading of language files and the choice of a language. Texts is static, so Dispose
 * loads null to leave nothing behind for other tests; xUnit builds a new instance for each test,
 * which gives each its own folder.
 */
namespace Marchwyn.Tests.Engine;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Xunit;

public sealed class TextsTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("texts").FullName;

    public void Dispose()
    {
        Texts.Load(null);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Terms_are_told_in_the_chosen_language()
    {
        Write("languages.txt", "en = English", "de = German");
        // The key ends at the first equals sign and the rest is the text. The file holds a
        // backslash and an n, which are read as a line break.
        Write("en.txt", "# greetings", "Hello = Hi = hello,\\n<b>you</b>", "", "Bye = Bye");
        Write("de.txt", "Hello = Moin");
        Texts.Load(folder);
        var changes = new List<string>();
        void Note() => changes.Add(Texts.Get("Hello"));
        Texts.OnLanguageChanged += Note;

        Assert.Equal("Hi = hello,\n<b>you</b>", Texts.Get("Hello"));
        Texts.SetLanguage("de-AT");
        Texts.SetLanguage("de");
        Texts.SetLanguage("xx");

        // Three calls make one change: de-AT leads to de, and xx isn't listed. Bye is missing in
        // German and comes from English, while an unknown term is returned as it is.
        Assert.Equal(["Moin"], changes);
        Assert.Equal(("Bye", "No.Such.Term"), (Texts.Get("Bye"), Texts.Get("No.Such.Term")));
    }

    [Fact]
    public void A_broken_file_is_refused_with_its_line()
    {
        Write("languages.txt", "en = English");
        Write("en.txt", "A = a", "", "A = b");

        var refusal = Assert.Throws<ContentException>(() => Texts.Load(folder));

        Assert.Contains("en.txt:3", refusal.Message);
    }

    private void Write(string name, params string[] lines)
    {
        Directory.CreateDirectory(Path.Combine(folder, "texts"));
        File.WriteAllLines(Path.Combine(folder, "texts", name), lines);
    }
}
