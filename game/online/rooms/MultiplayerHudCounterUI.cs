namespace Quarnby;

[Pending]
public sealed class MultiplayerHudCounterUI : Component
{
    /// <summary>The root canvas of the HUD, as long as there is such a counter.</summary>
    public static Canvas? HudCanvas => null;
}
