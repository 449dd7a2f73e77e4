/*
 * Connects the two dropdowns of the settings to OptionController. Enabling the screen fills both
 * lists and then selects the current values. Choices come back as list positions and are passed on
 * as they are, so the order of the options carries meaning.
 */
namespace Marchwyn.UI;

/// <summary>The settings screen.</summary>
public sealed class GuiOptionMenu : Component
{
    public DropDown LanguageDropdown { get; set; }
    public DropDown VideoSettingsQualityDropdown { get; set; }
    public Text BundleVersionCodeText { get; set; }

    public void ActionLanguageDropdownUsed(int index)
    {
        OptionController.Instance.ChangeLanguage(index);
        // The quality names are localized texts, so they have to be built again in the new
        // language.
        RefreshVideoSettingsQualityDropdown();
    }

    public void ActionVideoQualitySettingsDropdownUsed(int index) =>
        OptionController.Instance.CurrentQuality = (Enums.Quality)index;

    public void ActionExitGame() => UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ExitGame);

    public void ActionClose() => MainUIController.Instance.OpenScreen(GameScreen.MainScreen);

    protected override void Enabled()
    {
        // The order must agree with the ids that OptionController uses, since LanguageId serves as
        // a position here and ChangeLanguage receives one.
        LanguageDropdown.Options = [.. Texts.Languages.Select(static language => language.Name)];
        LanguageDropdown.Value = OptionController.Instance.LanguageId;
        RefreshVideoSettingsQualityDropdown();
        BundleVersionCodeText.Value = Helpers.GetBundleVersion();
    }

    private void RefreshVideoSettingsQualityDropdown()
    {
        VideoSettingsQualityDropdown.Options =
        [
            .. Enum.GetNames<Enums.Quality>()
                .Select(static name => Helpers.GetLocalizedString("Settings.Quality." + name)),
        ];
        // Enum.GetNames sorts by value, so position and value agree as long as the values count up
        // from 0 without gaps.
        VideoSettingsQualityDropdown.Value = (int)OptionController.Instance.CurrentQuality;
    }
}
