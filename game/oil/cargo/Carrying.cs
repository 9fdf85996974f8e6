namespace Quarnby;

/// <summary>What being carried does to a thing, by hand or by vehicle.</summary>
internal static class Carrying
{
    /// <summary>Takes it out of the physics world: it then goes wherever its parent goes, without weight or touch.</summary>
    public static void Lift(Node thing) => SwitchPhysics(thing, false);

    /// <summary>Gives it its weight back. It begins at rest.</summary>
    public static void LetGo(Node thing) => SwitchPhysics(thing, true);

    /// <summary>Hangs it below a socket or a cargo place, or stands it into the world. What one sees of it follows softly.</summary>
    public static void Seat(Node thing, Node? parent, Vector3 position, Quaternion rotation, float after = 0)
    {
        var model = thing.GetInChildren<ModelGlide>(evenInactive: true);
        model?.Begin(after);
        thing.SetParent(parent, keepPlace: false);
        thing.SetLocalPlace(position, rotation);
    }

    private static void SwitchPhysics(Node node, bool isOn)
    {
        foreach (var component in node.Components)
            if (component is Body or Collider)
                component.IsEnabled = isOn;
        foreach (var child in node.Children)
            SwitchPhysics(child, isOn);
    }
}
