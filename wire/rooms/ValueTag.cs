namespace Quarnby.Wire;

/// <summary>The byte before each value in events, properties and samples.</summary>
internal enum ValueTag : byte
{
    Null,
    Bool,
    Byte,
    Int,
    Long,
    Float,
    Text,
    Vector,
    Bytes,
    Ints,
    Values,
}
