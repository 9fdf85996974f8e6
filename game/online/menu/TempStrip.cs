/*
 * Declares the skin strip's calls, whose bodies are empty, and a card state whose Of returns the
 * default value.
 */
namespace Quarnby;

[Pending]
public sealed class SkinStripUI : Component
{
    public void Show(string c, string s, Func<SkinData, SkinCardUI.State> st, Action<SkinData> on) { }
    public void SetSelected(string s) { }
    public void Refresh() { }
}
public sealed class SkinCardUI { public struct State { public static State Of(SkinData s, bool a, bool b) => default; } }
