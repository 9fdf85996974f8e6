namespace Quarnby;

/// <summary>How fine a level of the depth pyramid the occlusion test reads.</summary>
public enum HZBTightness
{
    Loose,
    Tight,
    Aggressive,
}
