namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;

/// <summary>Spawns groups of wandering soldiers and plays animations on all of them.</summary>
public sealed class WandererSpawner : Component
{
    private readonly List<Wanderer> members = [];

    public Template Member { get; set; }
    public int Count { get; set; } = 500;

    /// <summary>The centres of the groups, as x z x z … on the ground.</summary>
    public List<float> Homes { get; set; }

    /// <summary>Units that appear once each; all others are soldiers.</summary>
    public List<string> Leaders { get; set; } = [];

    public float Range { get; set; } = 20;

    public int SpawnedCount => members.Count;

    protected override void Started() => Add(Count);

    public void Add(int count)
    {
        for (int i = 0; i < count; i++)
        {
            int home = members.Count % (Homes.Count / 2) * 2;
            float angle = RandomNumbers.Shared.Range(0f, MathF.Tau),
                distance = Range * MathF.Sqrt(RandomNumbers.Shared.Value);
            var center = new Vector3(Homes[home], Object.Position.Y, Homes[home + 1]);
            var position = center + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * distance;
            var member = Member.Create<Wanderer>(position, parent: Object);
            member.Home = center;
            member.Range = Range;
            if (members.Count < Leaders.Count)
                member.Unit = Leaders[members.Count];
            members.Add(member);
        }
    }

    /// <summary>Plays the animation on all members, each with a small random delay.</summary>
    public void Perform(string animation)
    {
        foreach (var member in members)
            member.Perform(animation, RandomNumbers.Shared.Range(0f, 0.5f), RandomNumbers.Shared.Range(2.5f, 4f));
    }
}
