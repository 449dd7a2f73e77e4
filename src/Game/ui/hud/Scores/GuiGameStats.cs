/*
 * Copies the totals that GameController holds into the texts when the component is enabled; it
 * listens to no events, so later changes appear only when it is enabled again.
 */
namespace Marchwyn.UI;

/// <summary>What the local player has done in this match.</summary>
public sealed class GuiGameStats : Component
{
    public Text TextKills { get; set; }
    public Text TextDeaths { get; set; }
    public Text TextBuffs { get; set; }
    public Text TextCamps { get; set; }
    public Text TextTreasure { get; set; }

    protected override void Enabled()
    {
        var match = GameController.Instance;
        TextKills.Value = $"{match.Kills}";
        TextDeaths.Value = $"{match.Deaths}";
        TextBuffs.Value = $"{match.ConqueredBuffs}";
        TextCamps.Value = $"{match.ConqueredCamps}";
        TextTreasure.Value = $"{match.ConqueredTreasures}";
    }
}
