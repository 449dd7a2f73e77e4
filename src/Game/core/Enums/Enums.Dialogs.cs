/*
 * Names the speakers, purposes and layouts of dialogs. No member has an explicit value, so each
 * takes its position counted from 0 (Hunir is 3): append new members, because inserting or
 * reordering shifts the values behind them.
 */
namespace Marchwyn.Core;

public sealed partial class Enums
{
    /// <summary>The speaker of a dialog.</summary>
    public enum ZurazDialogCharacter
    {
        SoldierNeutral,
        SoldierHappy,
        SoldierWorried,
        Hunir,
        HunirBeaten,
        Nurgrim,
        HeroNurgrim,
        HeroBjorn,
        HeroMjolnar,
        HeroFreja,
        HeroBoatongo,
        HeroVaal,
        HeroOpponentMjolnar,
    }

    /// <summary>The dialog's purpose, which determines what its buttons do.</summary>
    public enum ZurazDialogTrigger
    {
        Tutorial,
        AppStart,
        Notification,
        CloudSave,
        RatingStep1,
        RatingStep2,
        NameChange,
        Hero,
    }

    public enum ZurazDialogLayout
    {
        TapContinue,
        TwoButtons,
    }
}
