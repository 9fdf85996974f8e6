namespace Quarnby;

/// <summary>Rooms that feel who comes in and stop nobody.</summary>
public static class Triggers
{
    public static void AddBoxTrigger(this Node node, Vector3 size, Vector3 centre = default) =>
        node.Add<BoxCollider>(box =>
        {
            box.Centre = centre;
            box.Size = size;
            box.IsTrigger = true;
        });

    public static void AddSphereTrigger(this Node node, float radius, Vector3 centre = default) =>
        node.Add<SphereCollider>(sphere =>
        {
            sphere.Centre = centre;
            sphere.Radius = radius;
            sphere.IsTrigger = true;
        });
}
