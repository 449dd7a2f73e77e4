namespace Marchwyn.Server.Backend.Api;

/// <summary>
/// Ends a request with an error. The code is an order to the game: 403 logs it out, 404 switches its backend off and
/// 500 drops its registration, so everything else is 400.
/// </summary>
internal sealed class RefusalException(string message, int statusCode = StatusCodes.Status400BadRequest)
    : Exception(message)
{
    public int StatusCode => statusCode;
}
