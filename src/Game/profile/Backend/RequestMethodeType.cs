/*
 * Names the HTTP method of a request; cached entries store it by name.
 */
namespace Marchwyn.Profile;

public enum RequestMethodeType
{
    Put,
    Get,
    Post,
    Delete,
}
