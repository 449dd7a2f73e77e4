namespace Marchwyn.Desktop;

using System.Drawing;
using System.Net;
using Marchwyn.Rooms.Protocol;

/// <summary>The parsed command line options; <see cref="CommandLine"/> describes each.</summary>
internal sealed record LaunchOptions(
    string? Scene,
    DnsEndPoint? Server,
    string? NamedProfile,
    Size? WindowSize,
    string? Content,
    string? Cache,
    int? MeasureSeconds,
    bool MeasuresMenus = false,
    int? TutorialStep = null,
    int Port = Transport.DefaultPort
)
{
    public const string DefaultProfile = "player";

    public string Profile => NamedProfile ?? DefaultProfile;

    public bool IsBenchmark => MeasuresMenus || MeasureSeconds is not null;

    /// <summary>Trial scenes, benchmarks and a chosen tutorial step save only to a profile that was named.</summary>
    public bool SavesProfile => (Scene is null && !IsBenchmark && TutorialStep is null) || NamedProfile is not null;
}
