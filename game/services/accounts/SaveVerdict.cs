namespace Quarnby;

/// <summary>Which of a slot's two copies counts.</summary>
public enum SaveVerdict
{
    Same,
    Local,
    Cloud,
    Conflict,
}
