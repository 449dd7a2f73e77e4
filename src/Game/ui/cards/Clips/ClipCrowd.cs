/*
 * Places soldiers in a spiral on creation and then keeps their animations in line with three
 * flags. Each flag's setter goes through SetFlag, which calls ShowMembers when the value really
 * changes. Count, spacing, tint and facing are read once in Created, so changing them later has no
 * effect. Casualties is read on each refresh and must be set before IsHit.
 */
namespace Marchwyn.UI;

/// <summary>A small army in a skill's clip. The clip's tracks move it and set its flags.</summary>
public sealed class ClipCrowd : Component
{
    private const float GoldenAngle = 2.39996f;
    private const float GroundTilt = 0.707f;
    private const float KnockSeconds = 0.4f;
    private const float KnockDistance = 46;
    private const float LieSeconds = 0.8f;
    private const float FadeSeconds = 0.35f;

    private static readonly string[] Units = ["soldier", "soldierRed", "soldierGrey"];
    private static readonly string[] OwnUnits = ["soldierOwn", "soldierRedOwn", "soldierGreyOwn"];

    // from the centre outwards
    private readonly List<Member> members = [];
    private bool isMarching;
    private bool isCheering;
    private bool isHit;

    /// <summary>One soldier: a canvas group whose child has an image and a flip-book.</summary>
    public Template Soldier { get; set; }
    public int Count { get; set; } = 9;
    public float Spacing { get; set; } = 30;

    /// <summary>White for the player's own army, which also wears his colours.</summary>
    public Color Tint { get; set; } = Color.White;
    public bool FacesLeft { get; set; }
    /// <summary>
    /// SkillVideo multiplies this by the card's stars to get Casualties: 2 per star and 3 stars
    /// make 6 fall.
    /// </summary>
    public int CasualtiesPerStar { get; set; }

    /// <summary>How many fall when the crowd is hit.</summary>
    public int Casualties { get; set; }

    public bool IsMarching
    {
        get => isMarching;
        set => SetFlag(ref isMarching, value);
    }

    public bool IsCheering
    {
        get => isCheering;
        set => SetFlag(ref isCheering, value);
    }

    /// <summary>The fallen stand up again when this is cleared.</summary>
    public bool IsHit
    {
        get => isHit;
        set => SetFlag(ref isHit, value);
    }

    protected override void Created()
    {
        var units = Tint == Color.White ? OwnUnits : Units;
        for (int i = 0; i < Count; i++)
        {
            // Turning by the golden angle while the radius grows with the root of the index
            // spreads the soldiers evenly. With a spacing of 30, soldier 0 stands about 16 from
            // the centre. The 0.3 keeps him off the centre itself, so that his knock has a
            // direction.
            var (sine, cosine) = MathF.SinCos(i * GoldenAngle);
            var place = new Vector3(cosine, sine * GroundTilt, 0) * Spacing * MathF.Sqrt(i + 0.3f);
            var soldier = Soldier.Create(parent: Object);
            soldier.LocalScale = new Vector3(FacesLeft ? -1 : 1, 1, 1);
            var figure = soldier.GetAllInChildren<FlipBook>().Single();
            figure.Object.GetRequired<Image>().Color = Tint;
            // out of step with its neighbours
            figure.Speed = 1 + 0.15f * sine;
            members.Add(new Member(soldier, figure, units[i % units.Length], place));
        }
        // The lowest soldier is moved last and so covers those behind him; the list keeps its
        // spiral order.
        foreach (var member in members.OrderByDescending(static member => member.Place.Y))
            member.Object.MoveToFront();
        ShowMembers();
    }

    /// <summary>
    /// Writing the same value again must not restart the animations. A flag set before Created
    /// finds no members and takes effect there.
    /// </summary>
    private void SetFlag(ref bool flag, bool value)
    {
        if (flag == value)
            return;
        flag = value;
        ShowMembers();
    }

    private void ShowMembers()
    {
        string animation =
            isMarching ? "running"
            : isCheering ? "idlePunchAir"
            : "idle";
        for (int i = 0; i < members.Count; i++)
        {
            var (soldier, figure, unit, place) = members[i];
            bool hasFallen = isHit && i < Casualties;
            // He is already falling, so a change of another flag must not restart his death.
            if (hasFallen && !figure.IsLooping)
                continue;
            figure.Play(World.Current.Sprites.Frames(unit, hasFallen ? "death" : animation), loop: !hasFallen);
            var group = soldier.GetRequired<CanvasGroup>();
            (soldier.LocalPosition, group.Alpha) = (place, 1);
            if (!hasFallen)
                continue;
            soldier.MoveLocalTo(place + Vector3.Normalize(place) * KnockDistance, KnockSeconds).Ease(Ease.OutQuint);
            group.FadeTo(0, FadeSeconds).Delay(LieSeconds);
        }
    }

    private sealed record Member(SceneObject Object, FlipBook Figure, string Unit, Vector3 Place);
}
