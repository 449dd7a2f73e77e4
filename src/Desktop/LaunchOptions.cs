namespace Marchwyn.Desktop;

using System.Drawing;
using System.Net;

/// <summary>The parsed command line options; <see cref="CommandLine"/> describes each.</summary>
internal sealed record LaunchOptions(
    string? Scene,
    DnsEndPoint? Server,
    string Profile,
    Size WindowSize,
    string? Content,
    string? Cache,
    int? MeasureSeconds,
    bool MeasuresMenus = false
)
{
    public const string DefaultProfile = "player";

    /// <summary>Trial scenes and the menu benchmark hand out things, so they save only to a profile that was named.</summary>
    public bool SavesProfile => (Scene is null && !MeasuresMenus) || Profile != DefaultProfile;
}
