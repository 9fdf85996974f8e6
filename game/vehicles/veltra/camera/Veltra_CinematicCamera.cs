namespace Quarnby;

[Pending]
public sealed class Veltra_CinematicCamera : Veltra_GenericComponent
{
    public float targetFOV => 60;
    public Node Pivot => Node;
}
