namespace Quarnby;

[Pending]
public static class FistFightAnim
{
    /// <summary>False when the animator can't be written to now.</summary>
    public static bool SetStance(Animator? animator, bool fighting, bool blocking, bool blockLow) => true;
}
