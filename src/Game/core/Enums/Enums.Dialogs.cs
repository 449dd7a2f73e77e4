namespace Marchwyn.Core;

public sealed partial class Enums
{
    /// <summary>Who speaks.</summary>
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

    /// <summary>Why the box is open: its buttons act accordingly.</summary>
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
