namespace Quarnby.Engine;

[Flags]
internal enum LifeState : byte
{
    None = 0,
    Created = 1,
    Activated = 2,
    Started = 4,
    Refused = 8,
    AwaitsStart = 16,
}
