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
    int? MeasureSeconds
);
