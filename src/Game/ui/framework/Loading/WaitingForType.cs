/*
 * Says what a wait is for; WaitingSpinner appends the member's name to its label key.
 */
namespace Marchwyn.UI;

public enum WaitingForType
{
    None,
    OpenScreen,
    ServerData,
    InternetConnection,
}
