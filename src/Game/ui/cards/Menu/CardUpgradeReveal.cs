namespace Marchwyn.UI;

/// <summary>
/// The moment of a finished upgrade: the old card rises to the middle of the screen, charges up and bursts into the new
/// one. The animator on this object has the timing.
/// </summary>
public sealed class CardUpgradeReveal : Component
{
    private const float RiseSeconds = 0.4f;

    /// <summary>The parent of both cards.</summary>
    public SceneObject Carrier { get; set; }
    public UISkillCard OldCard { get; set; }
    public UISkillCard NewCard { get; set; }
    public Text NewTitle { get; set; }
    public Image Rays { get; set; }

    /// <summary>The light for a new card with 1 to 4 stars.</summary>
    public List<Color> TierColors { get; set; }

    /// <summary>Ends with the new card at its normal size, at the world's origin.</summary>
    public IEnumerator<Wait> Play(ActiveSkillData oldCard, ActiveSkillData newCard, Vector3 startPosition)
    {
        Object.SetActive(true);
        OldCard.InitSkillCard(oldCard.CopyForDisplay(), isInit: true);
        NewCard.InitSkillCard(newCard.CopyForDisplay(), isInit: true);
        NewTitle.Value = Texts.Get(newCard.TitleTerm);
        Rays.Color = TierColors[newCard.Stars - 1];
        Carrier.Position = startPosition;
        Carrier.MoveTo(Vector3.Zero, RiseSeconds).Ease(Ease.OutQuint);
        var animator = Object.GetRequired<Animator>();
        while (!animator.IsClipFinished)
            yield return Wait.NextFrame;
        Object.SetActive(false);
    }
}
