namespace Marchwyn.UI;

/// <summary>Notes a league label's terms for both kinds of league, and detaches the label from its term.</summary>
public sealed class LeagueLabelLocalize : Component
{
    private const string Prefix = "League.";

    public string OnlineLeagueLocaKey { get; set; } = "";
    public string SinglePlayerLeagueLocaKey { get; set; } = "";

    protected override void Enabled()
    {
        if (Get<Text>() is not { Term: { } term } label)
            return;
        if (OnlineLeagueLocaKey.Length == 0 && term.StartsWith(Prefix, StringComparison.Ordinal))
        {
            OnlineLeagueLocaKey = term;
            SinglePlayerLeagueLocaKey = term.Replace(Prefix, "SinglePlayerLeague.");
        }
        label.Value = Texts.Get(term);
        label.Term = null;
    }
}
