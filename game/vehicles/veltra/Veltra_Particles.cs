namespace Quarnby;

[Pending]
public sealed class Veltra_Particles : Veltra_Component
{
    public void OnCollision(Collision collision) { }

    public void OnCollisionStay(Collision collision) { }

    public void OnCollisionExit(Collision collision) { }
}
