namespace Marchwyn.Engine;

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
