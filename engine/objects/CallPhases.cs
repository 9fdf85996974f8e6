namespace Quarnby.Engine;

[Flags]
internal enum CallPhases : byte
{
    None = 0,
    Physics = 1,
    Frame = 2,
    Late = 4,
}
