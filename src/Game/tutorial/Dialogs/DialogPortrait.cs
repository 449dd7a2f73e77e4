namespace Marchwyn.Tutorial;

/// <summary>A portrait of the dialog box. It has one figure for each mood or role that it can show.</summary>
public sealed class DialogPortrait : Component
{
    private SpeakerFigure? shown;

    public void Show(Enums.ZurazDialogCharacter character)
    {
        var figures = Object.GetAllInChildren<SpeakerFigure>(includeInactive: true);
        shown = figures.Find(figure => figure.Characters.Contains(character));
        foreach (var figure in figures)
            figure.Object.SetActive(figure == shown);
    }

    public void SetTalking(bool isTalking) => shown?.IsTalking = isTalking;
}
