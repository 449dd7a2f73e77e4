namespace Marchwyn.Desktop;

using System.Drawing;
using System.Net;

/// <summary>What the command line asks of the game; see <see cref="CommandLine"/> for each option.</summary>
internal sealed record LaunchOptions(
    string? Scene,
    DnsEndPoint? Server,
    string Profile,
    Size WindowSize,
    string? Content,
    int? MeasureSeconds
);
