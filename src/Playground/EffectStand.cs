namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Plays the effect of its object's name in a loop amid a swarm of soldiers.</summary>
public sealed class EffectStand : Component
{
    private const float Spacing = 3;

    /// <summary>The parent of soldiers and effect, which moves them together.</summary>
    private SceneObject swarm;
    private SceneObject effect;

    /// <summary>The scale at which the game plays the effect.</summary>
    public float Size { get; set; } = 1;

    public Color Tint { get; set; } = Color.White;
    public float Height { get; set; }

    /// <summary>The effect's heading, in degrees clockwise from the top of the map.</summary>
    public float Heading { get; set; }

    /// <summary>Units per second; the path is centred on the stand.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Seconds between two starts; an endless effect fades during the last second.</summary>
    public float Interval { get; set; } = 2.5f;

    /// <summary>0 for no soldiers.</summary>
    public float SwarmRadius { get; set; } = 8;

    /// <summary>The animator trigger that starts the effect, if it has one.</summary>
    public string? Trigger { get; set; }

    /// <summary>How many columns and rows of the gallery it takes.</summary>
    public int Columns { get; set; } = 1;
    public int Rows { get; set; } = 1;

    public void Play()
    {
        effect.SetActive(false);
        swarm.LocalPosition = -Velocity * (Interval - 1) / 2;
        foreach (var system in effect.GetAllInChildren<ParticleSystem>(includeInactive: true))
            system.IsEmitting = true;
        effect.SetActive(true);
        if (Trigger is not null)
            effect.GetRequired<Animator>().SetTrigger(Trigger);
        CancelCalls();
        CallLater(nameof(Fade), Interval - 1);
        CallLater(nameof(Play), Interval);
    }

    public void Fade()
    {
        if (effect.Get<ParticleSystem>() is { } system)
            system.IsEmitting = false;
    }

    protected override void Started()
    {
        swarm = new SceneObject("Swarm", Object);
        AddSoldiers();
        effect = Templates.Create(Object.Name, parent: swarm);
        effect.SetActive(false);
        effect.LocalPosition = new Vector3(0, Height, 0);
        effect.LocalScale = new Vector3(Size);
        if (Heading != 0)
            effect.LocalAngles = new Vector3(0, Heading, 0);
        if (effect.Get<ParticleSystem>() is { } system)
            system.Tint = Tint;
        // a random delay, so that some effect is always playing
        CallLater(nameof(Play), RandomNumbers.Shared.Range(0, Interval));
    }

    protected override void Frame()
    {
        if (Velocity != default)
            swarm.LocalPosition += Velocity * Time.Delta;
    }

    private void AddSoldiers()
    {
        // a rotated grid, so that no rows are visible
        var rotation = Quaternion.CreateFromYawPitchRoll(0.38f, 0, 0);
        int halfCount = (int)(SwarmRadius / Spacing) + 1;
        for (int x = -halfCount; x <= halfCount; x++)
        for (int z = -halfCount; z <= halfCount; z++)
        {
            var position = Vector3.Transform(new Vector3(x, 0, z) * Spacing, rotation);
            if (position.Length() < SwarmRadius)
                AddSoldier(position with { Y = 3 });
        }
    }

    private void AddSoldier(Vector3 position)
    {
        var soldier = Templates.Create("Bystander", parent: swarm);
        soldier.LocalPosition = position;
        soldier
            .GetRequired<FlipBook>()
            .Play(World.Current.Sprites.Frames("soldier", Velocity == default ? "idle" : "running"));
    }
}
