/*
 * Registers with its car as the damage part, which CollisionBegan notifies and Veltra_Lod
 * switches.
 */
namespace Quarnby;

[Pending]
public sealed class Veltra_Damage : Veltra_Component
{
    public bool repairNow;

    public void OnCollision(Collision collision) { }
}
