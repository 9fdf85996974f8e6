namespace Quarnby.Engine;

/// <summary>How an instanced model passes from one level of detail to the next.</summary>
public enum LodFadeMode
{
    None,
    CrossFade,

    /// <summary>Only the last two levels are blended.</summary>
    WindTree,
}
