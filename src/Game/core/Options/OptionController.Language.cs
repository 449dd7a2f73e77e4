namespace Marchwyn.Core;

public sealed partial class OptionController
{
    private const string LanguageKey = "LanguageId";

    private int languageId;

    /// <summary>The index in the language list; initially that of the device's language.</summary>
    public int LanguageId
    {
        get
        {
            if (!Preferences.Has(LanguageKey))
            {
                languageId = Math.Max(0, Texts.Languages.ToList().IndexOf(Texts.Language));
                Preferences.Set(LanguageKey, languageId);
            }
            return languageId;
        }
        set => languageId = value;
    }

    /// <summary>An index beyond the list selects the last language.</summary>
    public void ChangeLanguage(int newLanguageId)
    {
        int old = LanguageId;
        int chosen = Math.Clamp(newLanguageId, 0, Math.Max(0, Texts.Languages.Count - 1));
        if (chosen < Texts.Languages.Count)
            Texts.SetLanguage(Texts.Languages[chosen].Code);
        if (chosen == old)
            return;
        ServerCommunicationController.Instance.UpdateUser("");
        languageId = chosen;
    }
}
