/*
 * Takes notice text through a static call, so callers need no instance.
 */
namespace Quarnby;

[Pending]
public sealed class FistFightHudUI : Component
{
    public static void ShowNotice(string text) { }
}
