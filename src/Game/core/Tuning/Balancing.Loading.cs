namespace Marchwyn.Core;

public sealed partial class Balancing
{
    private const float PollSeconds = 0.1f;
    private const float DownloadTimeoutSeconds = 5;
    private const float ServerStartTimeoutSeconds = 10;

    public string BalancingFileName { get; set; } = "balancing";

    /// <summary>Debug builds keep the bundled file and skip the download.</summary>
    public bool dontUpdateBalancing { get; set; }

    /// <summary>Downloads the server's file. A missing or invalid file changes nothing.</summary>
    public IEnumerator<Wait> LoadBalancingData(bool force)
    {
        if (!force && DebugController.Verbose && dontUpdateBalancing)
        {
            NoBalancingFound();
            yield break;
        }

        // the embedded server may start slowly on a busy machine
        yield return GameServer.UntilReady(ServerStartTimeoutSeconds);
        // until then, another user's server may be at its address
        if (!GameServer.Ready.IsCompleted)
        {
            NoBalancingFound();
            yield break;
        }
        float start = Time.Real;
        var request = WebRequest.Get($"{GameServer.Address}/marchwyn/cp/{BalancingFileName}.json").Send();
        while (!request.IsDone)
        {
            if (Time.Real - start >= DownloadTimeoutSeconds)
            {
                NoBalancingFound();
                yield break;
            }
            yield return Wait.Seconds(PollSeconds);
        }

        if (request.HasSucceeded)
        {
            ParseBalancing(request.Text);
            yield break;
        }
        Log.Error(request.Error ?? $"the tuning file request failed with status {request.StatusCode}");
        NoBalancingFound();
    }

    /// <summary>Applies the values of a tuning file, except the invalid ones.</summary>
    public void ParseBalancing(string text)
    {
        if (JsonFields.OverwriteValid(this, text, allowsUnknownNames: true) is { } mistake)
            Log.Warning($"the server's tuning file has a mistake, line {mistake}");
        if (JSONObject.Parse(text) is { IsObject: true })
            IsBalancingLoaded = true;
        else
            NoBalancingFound();
    }

    public void NoBalancingFound()
    {
        IsBalancingLoaded = false;
        DebugController.Log("No Balancing data found!");
    }

    /// <summary>Throws if the bundled file has a mistake, which would leave the game with its built-in values.</summary>
    public static void Validate(string contentFolder) => new Balancing().ReadBundledFile(contentFolder);

    private void ReadBundledFile(string contentFolder)
    {
        string file = $"tuning/{BalancingFileName}.json";
        string text = File.ReadAllText(Path.Combine(contentFolder, file));
        if (JsonFields.OverwriteValid(this, text, allowsUnknownNames: false) is { } mistake)
            throw new ContentException($"content/{file}:{mistake}");
        // a mission that the file forgets would never be chosen
        foreach (var type in Enum.GetValues<LiveMissionType>())
        {
            if (!LiveMissionData.Exists(data => data.LiveMissionType == type))
                throw new ContentException(
                    $"content/{file}:{JsonLines.Find(text, nameof(LiveMissionData))}: "
                        + $"{nameof(LiveMissionData)} has no entry for {type}"
                );
        }
    }
}
