namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;

/// <summary>Bands of soldiers over the island, who do what the panel says.</summary>
public sealed class Crowd : Component
{
    private readonly List<Stroller> members = [];

    public Template Member { get; set; }
    public int Count { get; set; } = 500;

    /// <summary>Where the bands live, as x z x z … on the ground.</summary>
    public List<float> Homes { get; set; }

    /// <summary>Units that come once each; everybody else is a soldier.</summary>
    public List<string> Leaders { get; set; } = [];

    public float Range { get; set; } = 20;

    public int Size => members.Count;

    protected override void Started() => Add(Count);

    public void Add(int more)
    {
        for (int i = 0; i < more; i++)
        {
            int home = members.Count % (Homes.Count / 2) * 2;
            float angle = RandomNumbers.Shared.Range(0f, MathF.Tau),
                distance = Range * MathF.Sqrt(RandomNumbers.Shared.Value);
            var middle = new Vector3(Homes[home], Object.Position.Y, Homes[home + 1]);
            var place = middle + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * distance;
            var member = Member.Create<Stroller>(place, parent: Object);
            member.Home = middle;
            member.Range = Range;
            if (members.Count < Leaders.Count)
                member.Unit = Leaders[members.Count];
            members.Add(member);
        }
    }

    /// <summary>Everybody shows this animation, one a little later than the other.</summary>
    public void Perform(string animation)
    {
        foreach (var member in members)
            member.Perform(animation, RandomNumbers.Shared.Range(0f, 0.5f), RandomNumbers.Shared.Range(2.5f, 4f));
    }
}
