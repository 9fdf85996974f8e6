namespace Quarnby;

[Pending]
public static class UiRaycastUtil
{
    /// <summary>Makes a button catch taps over its whole area; false when it does already.</summary>
    public static bool EnsureButtonRaycastable(Component? target) => false;
}
