namespace Marchwyn.Engine.Content;

/// <summary>A content record that checks its own consistency after loading.</summary>
public interface IValidatable
{
    /// <summary>The invalid part and an error message; null if the record is valid.</summary>
    (object Part, string Message)? FindError();
}
