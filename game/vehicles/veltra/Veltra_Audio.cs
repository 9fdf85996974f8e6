namespace Quarnby;

[Pending]
public sealed class Veltra_Audio : Veltra_Component
{
    public void OnCollision(Collision collision) { }
    public void DeflateWheel() { }
    public void InflateWheel() { }
}
