/*
 * Gives the dialog its speaker. GetSpeaker maps a character to a portrait template, a name term
 * and perhaps a sound; ShowCharacter puts the first two on the box, and PlaySoundForCharacter
 * plays the third. Portraits are created on first use under the first child of GoDialogCharacter
 * and kept for later dialogs, with at most one of them active. The current portrait is shared with
 * the typing code, which starts and stops its talking.
 */
namespace Marchwyn.Tutorial;

using Character = Enums.ZurazDialogCharacter;

/// <summary>The speaker's portrait, name and voice.</summary>
public sealed partial class ZurazUIDialog
{
    private const string Freja = "DialogHeroes/HeroGoddness";
    private const string Nurgrim = "DialogHeroes/NURNGRIM_BODYPARTS";
    private const string Bjorn = "DialogHeroes/BJORN_BODYPARTS";
    private const string Mjolnar = "DialogHeroes/MJOELNAR_BODYPARTS";
    private const string Boatongo = "DialogHeroes/WITCHDOCTOT_BODYPARTS";
    private const string Vaal = "DialogHeroes/BEASTMASTER_BODYPARTS";

    /// <summary>The portraits created so far, by their template.</summary>
    private readonly Dictionary<string, DialogPortrait> portraits = [];
    /// <summary>
    /// Null when the character has no speaker or its template was not found, so users of it must
    /// allow for a dialog without a portrait.
    /// </summary>
    private DialogPortrait? currentPortrait;

    /// <summary>Its first child holds the portraits.</summary>
    public SceneObject GoDialogCharacter { get; set; }

    /// <summary>The speaker's name.</summary>
    public Text DialogCharacter { get; set; }

    public void SetAlignment()
    {
        GoDialogCharacter.SetActive(true);
        DialogCharacter.Align = TextAlign.TopLeft;
        DialogDescription.Text.Align = TextAlign.TopLeft;
    }

    /// <summary>
    /// A character without a speaker and a speaker without a sound, such as HeroBjorn, both end in
    /// the log line. SoldierWorried is heard even during a tutorial.
    /// </summary>
    public void PlaySoundForCharacter(Character character)
    {
        if (GetSpeaker(character)?.Sound is not { } sound)
            DebugController.Log("No sound defined for: " + character);
        // the guide speaks so often in a tutorial that her call would wear thin
        else if (character is not (Character.SoldierNeutral or Character.SoldierHappy) || !IsAnyTutorialActive())
            AudioLocator.GetAudio().PlaySound(sound);
    }

    private static Speaker? GetSpeaker(Character character) =>
        character switch
        {
            Character.SoldierNeutral => new(Freja, "Tutorial.Soldier", SoundId.HeroTeleporterAppear3),
            Character.SoldierHappy => new(Freja, "Tutorial.Soldier", SoundId.HeroTeleporterAppear2),
            Character.SoldierWorried => new(Freja, "Tutorial.Soldier", SoundId.VikingLoss01),
            Character.Hunir => new(Nurgrim, "Tutorial.Hunir", SoundId.HeroNurgrimTap03),
            Character.HunirBeaten => new(Nurgrim, "Tutorial.Hunir", SoundId.BattleLoss),
            Character.Nurgrim => new(Nurgrim, "Hero.Vikings.Nurgrim", SoundId.HeroNurgrimTap03),
            Character.HeroNurgrim => new(Nurgrim, "Tutorial.Nurgrim"),
            Character.HeroBjorn => new(Bjorn, "Tutorial.Bjorn"),
            Character.HeroMjolnar => new(Mjolnar, "Tutorial.Mjolnar"),
            Character.HeroBoatongo => new(Boatongo, "Tutorial.Boatongo"),
            Character.HeroVaal => new(Vaal, "Tutorial.Vaal", SoundId.HeroTerrorGoatSelect),
            Character.HeroOpponentMjolnar => new(Mjolnar, "Tutorial.Mjolnar", SoundId.HeroMjolnarSelect),
            _ => null,
        };

    /// <summary>
    /// The old portrait must stop talking before it is replaced, because StopTyping reaches only
    /// the current one. Without a speaker all portraits are hidden, but the name text keeps its
    /// last value.
    /// </summary>
    private void ShowCharacter(Character character)
    {
        var speaker = GetSpeaker(character);
        currentPortrait?.SetTalking(false);
        currentPortrait = speaker is null ? null : GetPortrait(speaker.Portrait);
        foreach (var portrait in portraits.Values)
            portrait.Object.SetActive(portrait == currentPortrait);
        currentPortrait?.Show(character);
        if (speaker is not null)
            DialogCharacter.Value = Texts.Get(speaker.NameTerm).Replace("*PlayerName*", PlayerName);
    }

    private DialogPortrait? GetPortrait(string path)
    {
        // A template that is not found leaves no entry, so null is returned and the next call
        // searches again.
        if (!portraits.TryGetValue(path, out var portrait) && World.Current.Content.FindTemplate(path) is { } template)
            portraits[path] = portrait = template.Create<DialogPortrait>(parent: GoDialogCharacter.Child(0));
        return portrait;
    }

    private sealed record Speaker(string Portrait, string NameTerm, SoundId? Sound = null);
}
