namespace Marchwyn.SwarmLogic;

/// <summary>
/// Where the swarm is drawn. It counts where it was moved to, but a push or a word from its owner may move it far in one
/// step: the picture makes that up within a moment.
/// </summary>
public sealed partial class SwarmController
{
    /// <summary>Steps up to this much longer than usual are shown as they are.</summary>
    private const float Tolerance = 1.5f;
    private const float LeastStep = 0.4f;

    /// <summary>How quickly the rest is made up, and from where on it isn't: then everybody jumps.</summary>
    private const float CatchingUp = 7;
    private const float LongestSlide = 15;

    /// <summary>An order runs through the crowd: those ahead hear it at once, the last ones after so many seconds.</summary>
    private const float SecondsToHear = 0.16f;

    private Vector3 drawnStep;
    private Vector3 slide;
    private Vector2 speedBefore;
    private float orderedAt = float.MinValue;

    /// <summary>How fast it goes over the ground, in units a second: what its soldiers keep up with.</summary>
    public Vector2 DrawnSpeed { get; private set; }

    protected override void Frame()
    {
        if (!IsVisible)
            return;
        slide *= MathF.Exp(-CatchingUp * Time.Delta);
        PlaceDrawn();
    }

    private void PlaceDrawn() => Object.Position = currentPosition - drawnStep * (1 - Time.StepShare) + slide;

    private void NoteDrawnStep()
    {
        drawnStep = currentPosition - lastPosition;
        // pressed against something it trembles, which nobody needs to see
        float length = drawnStep.Length(),
            longest = isStuck ? 0 : Math.Max(newSwarmSpeed, LeastStep) * Tolerance;
        if (length > longest)
        {
            var rest = drawnStep * (1 - longest / length);
            drawnStep -= rest;
            slide -= rest;
        }
        DrawnSpeed = Helpers.Vector3ToVector2(drawnStep) / Time.Step;
    }

    /// <summary>The speed that a soldier at this place of the swarm keeps up with.</summary>
    public Vector2 SpeedSeenFrom(Vector2 place)
    {
        float since = Time.Now - orderedAt;
        if (since >= SecondsToHear)
            return DrawnSpeed;
        float ahead = Vector2.Dot(place, Helpers.Vector3ToVector2(SwarmDirection)) / SwarmCenter.GetSwarmRadius();
        return since < SecondsToHear * (1 - ahead) / 2 ? speedBefore : DrawnSpeed;
    }

    /// <summary>An order has just come: the soldiers don't wait for the next fixed step.</summary>
    private void StartDrawnSpeed()
    {
        if (!IsVisible)
            return;
        speedBefore = DrawnSpeed;
        orderedAt = Time.Now;
        DrawnSpeed = Helpers.Vector3ToVector2(SwarmDirection) * WalkingSpeed();
    }

    /// <summary>Puts the swarm elsewhere; over a short way it is seen to go there.</summary>
    private void Correct(Vector3 place)
    {
        var way = place - currentPosition;
        currentPosition = place;
        if (!IsVisible)
            return;
        slide -= way;
        if (slide.Length() > LongestSlide)
            JumpBy(-slide);
    }

    /// <summary>Draws the swarm and its soldiers elsewhere at once.</summary>
    private void JumpBy(Vector3 way)
    {
        slide = Vector3.Zero;
        PlaceDrawn();
        foreach (var boid in completeBoidList)
        {
            if (boid.Exists())
                boid.JumpBy(way);
        }
    }

    private void StopSliding()
    {
        slide = drawnStep = Vector3.Zero;
        DrawnSpeed = Vector2.Zero;
        lastPosition = currentPosition;
    }
}
