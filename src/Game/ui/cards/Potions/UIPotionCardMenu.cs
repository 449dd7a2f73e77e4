/*
 * Lists potion cards and shows the texts of the one chosen. CreatePotionEntry adds a card under
 * PotionCardsContent; a press on it comes back through the static event of UIPotionSkillCard,
 * which the menu follows only while enabled. Disabling clears the list, so it has to be filled
 * again for the next showing.
 */
namespace Marchwyn.UI;

/// <summary>A choice of potions, with the chosen one's name and description. No screen opens it yet.</summary>
public sealed class UIPotionCardMenu : Component
{
    public SceneObject PotionCardsContent { get; set; }
    public Template PotionCardPref { get; set; }
    public Text PotionNameText { get; set; }
    public Text PotionDescriptionText { get; set; }

    /// <summary>
    /// A null buff adds no card, so the list holds no empty slots made here.
    /// </summary>
    [PublicAPI]
    public void CreatePotionEntry(Buff? buff)
    {
        if (buff is not null)
            PotionCardPref.Create<UIPotionSkillCard>(parent: PotionCardsContent).InitSkillCard(buff, false);
    }

    public void HandleOnPotionCardSelected(Buff buff) => ShowTexts(buff.Title, buff.Description);

    public void ActionPlay() => ActionClose();

    public void ActionClose() => MainUIController.Instance.OpenScreen(GameScreen.MainScreen);

    protected override void Enabled()
    {
        // Replaces the texts of an earlier choice with the general heading until a card is
        // pressed.
        ShowTexts("PotionMenu.Title", "PotionMenu.Description");
        UIPotionSkillCard.OnPotionCardSelected += HandleOnPotionCardSelected;
    }

    protected override void Disabled()
    {
        UIPotionSkillCard.OnPotionCardSelected -= HandleOnPotionCardSelected;
        Helpers.ClearSlot(PotionCardsContent);
    }

    private void ShowTexts(string nameTerm, string descriptionTerm)
    {
        PotionNameText.Value = Texts.Get(nameTerm);
        PotionDescriptionText.Value = Texts.Get(descriptionTerm);
    }
}
