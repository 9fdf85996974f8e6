/*
 * Look-at component for an animator; Ensure may give null, which callers must handle.
 */
namespace Quarnby;

[Pending]
public sealed class FistFightLookAt : Component
{
    public static FistFightLookAt? Ensure(Animator? animator) => null;

    public void SetTarget(Node? root, Animator? targetAnimator) { }
}
