/*
 * Tells JSON values apart; true and false are separate kinds, and Null is the default.
 */
namespace Marchwyn.Engine.Data;

public enum JSONKind
{
    Null,
    Object,
    Array,
    Text,
    Number,
    True,
    False,
}
