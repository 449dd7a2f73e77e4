/*
 * Opens the game's web pages from four buttons whose addresses come from Balancing. Enabled shows
 * a button if WebLinks can open its address, and a click reads the address again and opens it with
 * the player's language added. Buttons that are not set are skipped.
 */
namespace Marchwyn.UI;

/// <summary>The links to the game's web pages; each is shown only if the tuning table has its address.</summary>
public sealed class UIAppInfoButtons : Component
{
    public SceneObject? GoButtonTerms { get; set; }
    public SceneObject? GoButtonPrivacy { get; set; }
    public SceneObject? GoButtonHelpCenter { get; set; }
    public SceneObject? GoButtonAboutUs { get; set; }

    public void ActionTermsOfUse() => OpenUrl(Balancing.Instance.UrlTermsOfUse);

    public void ActionDataPrivacy() => OpenUrl(Balancing.Instance.UrlDataPrivacy);

    public void ActionHelpCenter() => OpenUrl(Balancing.Instance.UrlHelpCenter);

    public void ActionAboutUs() => OpenUrl(Balancing.Instance.UrlAboutUs);

    protected override void Enabled()
    {
        SetUrlButton(GoButtonTerms, Balancing.Instance.UrlTermsOfUse);
        SetUrlButton(GoButtonPrivacy, Balancing.Instance.UrlDataPrivacy);
        SetUrlButton(GoButtonHelpCenter, Balancing.Instance.UrlHelpCenter);
        SetUrlButton(GoButtonAboutUs, Balancing.Instance.UrlAboutUs);
    }

    private static void SetUrlButton(SceneObject? button, string url) => button?.SetActive(WebLinks.CanOpen(url));

    /// <summary>
    /// Passes on just the part of the language code before the hyphen: "pt-BR" gives lang=pt, and
    /// "de" stays as it is.
    /// </summary>
    private static void OpenUrl(string url) =>
        WebLinks.Open(WebLinks.Extend(url, $"lang={Texts.Language.Code.Split('-')[0]}"));
}
