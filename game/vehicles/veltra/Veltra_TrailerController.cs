namespace Quarnby;

[Pending]
public sealed class Veltra_TrailerController : Veltra_GenericComponent
{
    public Veltra_CarController? carController => null;
    public bool attached => false;
    public bool manualSetCameraDistanceAndHeight => false;
    public float TPSDistance => 20;
    public float TPSHeight => 6;
    public Vector3 CenterPosition => Node.Position;

    public void DetachTrailer() { }
}
