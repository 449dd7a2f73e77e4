namespace Marchwyn.Services;

/// <summary>A platform's saved games. It answers on the main thread; an error is null on success.</summary>
public interface ICloudSaveService
{
    bool IsAvailable { get; }

    void Connect(Action<string?> done);

    /// <summary>Answers with all saved games of that name; several are a conflict.</summary>
    void Load(string name, Action<IReadOnlyList<byte[]>, string?> done);

    void Save(string name, byte[] data, Action<string?> done);

    /// <summary>Replaces the conflicting saved games of that name with the chosen data.</summary>
    void Resolve(string name, byte[] data, Action<string?> done);
}
