namespace Quarnby;

[Pending]
public sealed class Veltra_FixedCamera : Veltra_GenericComponent
{
    public bool canTrackNow;

    public void ChangePosition() { }
}
