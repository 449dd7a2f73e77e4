namespace Marchwyn.UI;

/// <summary>Offers three legions after a defeat and shows the price of the selected one. It sells nothing.</summary>
public sealed class GuiGameDefeatedPanel : Component
{
    public Sprite IconRuby { get; set; }
    public Sprite IconGold { get; set; }
    public Sprite IconButtonNormal { get; set; }
    public Sprite IconButtonSelected { get; set; }
    public List<Image> LegionButtons { get; set; } = [];
    public Text PayAmountContinueButtonText { get; set; }
    public Image PayCurrencyContinueButtonImage { get; set; }

    public int CurrencyAmountToContinue { get; private set; }
    public string CurrencyType { get; private set; } = "";

    public void ActionLegionOneSelected() => Select(0, 200, "Gold", IconGold);

    public void ActionLegionTwoSelected() => Select(1, 4, "Ruby", IconRuby);

    public void ActionLegionThreeSelected() => Select(2, 12, "Ruby", IconRuby);

    public void ActionContinueBattle() { }

    public void ActionLeaveBattle() { }

    public void SetButtonHighlighted(int buttonIndex)
    {
        for (int i = 0; i < LegionButtons.Count; i++)
            LegionButtons[i].Sprite = i == buttonIndex ? IconButtonSelected : IconButtonNormal;
    }

    protected override void Enabled() => ActionLegionOneSelected();

    private void Select(int buttonIndex, int price, string currency, Sprite icon)
    {
        (CurrencyAmountToContinue, CurrencyType) = (price, currency);
        PayAmountContinueButtonText.Value = $"{price}";
        PayCurrencyContinueButtonImage.Sprite = icon;
        SetButtonHighlighted(buttonIndex);
    }
}
