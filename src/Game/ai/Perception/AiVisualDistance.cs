/*
 * GetAiVisualDistance maps each value to a distance in the bot's AiVisionZones.
 */
namespace Marchwyn.AI;

public enum AiVisualDistance
{
    Visibility,
    Alert,
    Danger,
}
