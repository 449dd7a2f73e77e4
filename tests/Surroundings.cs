namespace Marchwyn.Tests;

using System.Globalization;
using System.Net;
using System.Runtime.CompilerServices;

/// <summary>Keeps the settings of the machine's user out of all test programs.</summary>
internal static class Surroundings
{
    [ModuleInitializer]
    internal static void Ignore()
    {
        // as the game and its server do
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        // a proxy would look for the tests' servers on its own machine
        HttpClient.DefaultProxy = new WebProxy();
    }
}
