namespace Quarnby;

/// <summary>
/// What areas offer, and who stands in them. An area registers its offers while it is active, and shows them by
/// <see cref="InteractionOffer.Visible"/>.
/// </summary>
public static class InteractionOffers
{
    // Without a walker: three spheres from the knees to the chest.
    private const float PersonRadius = 0.3f;
    private static readonly float[] PersonHeights = [0.3f, 0.9f, 1.5f];

    private static readonly List<InteractionOffer> Offers = new(24);
    private static readonly List<Collider> Inside = new(64);

    private const int ZoneLayers = ~((1 << Layers.UI) | (1 << Layers.IgnoreRaycast) | (1 << Layers.Water) | (1 << Layers.TransparentFX));

    [AtStart(StartStage.Earliest)]
    private static void Reset() => Offers.Clear();

    /// <summary>For a component's <c>WhileActive</c>: the offer stands until the component is deactivated.</summary>
    public static void Offer(this Subscriptions whileActive, InteractionOffer offer)
    {
        Register(offer);
        whileActive.UntilLeft(() => Unregister(offer));
    }

    public static void Register(InteractionOffer? offer)
    {
        if (offer is not null && !Offers.Contains(offer))
            Offers.Add(offer);
    }

    public static void Unregister(InteractionOffer? offer)
    {
        if (offer is null)
            return;
        offer.Visible = false;
        Offers.Remove(offer);
    }

    /// <summary>Owners write what they offer as it comes up, so in another language all of it comes up anew.</summary>
    public static void LanguageChanged()
    {
        foreach (var offer in Offers)
            offer.Visible = false;
    }

    /// <summary>The most important offer of a row; of equals the one registered first. Exclude it to get the next one.</summary>
    public static InteractionOffer? GetBest(InteractionSlot slot, InteractionOffer? exclude = null)
    {
        InteractionOffer? best = null;
        foreach (var offer in Offers)
            if (offer != exclude && offer.Slot == slot && offer.IsLive && (best is null || offer.Priority > best.Priority))
                best = offer;
        return best;
    }

    /// <summary>For a zone that serves one vehicle: its driver, or the player on foot, is there.</summary>
    public static bool IsLocalPlayerAt(Collider? trigger, Node? vehicleRoot) =>
        IsLocalDriverOf(vehicleRoot) || IsLocalPedestrianInside(trigger);

    /// <summary>For a zone that serves whoever comes.</summary>
    public static bool IsLocalPlayerInside(Collider? trigger) => IsLocalDriverOverlapping(trigger) || IsLocalPedestrianInside(trigger);

    public static bool IsLocalPedestrianInside(Collider? trigger)
    {
        if (PlayerInteraction.Local is not { IsSearchActive: true } player || !IsUsable(trigger))
            return false;
        var node = player.Node;
        if (player.Body is not { } walker)
        {
            foreach (var height in PersonHeights)
                if (TouchesSphere(trigger!, node.Position + (node.Up * height), PersonRadius))
                    return true;
            return false;
        }
        var scale = node.Scale;
        var radius = walker.Radius * MathF.Max(scale.X, scale.Z);
        var half = node.Up * MathF.Max(0, (scale.Y * walker.Height / 2) - radius);
        var centre = node.ToWorld(walker.Centre);
        return TouchesSphere(trigger!, centre - half, radius)
            || TouchesSphere(trigger!, centre, radius)
            || TouchesSphere(trigger!, centre + half, radius);
    }

    public static bool IsLocalDriverOf(Node? vehicleRoot) =>
        vehicleRoot.Live is { } root && CarEnterExit.CurrentDrivenCar.Live is { } car && (car.Node.IsBelow(root) || root.IsBelow(car.Node));

    /// <summary>The vehicle that the player drives touches the zone.</summary>
    public static bool IsLocalDriverOverlapping(Collider? trigger)
    {
        if (CarEnterExit.CurrentDrivenCar.Live is not { } car || !IsUsable(trigger))
            return false;
        var vehicle = car.carController.Live?.Node;
        FindInside(trigger!);
        foreach (var other in Inside)
            if (other != trigger && ((vehicle is not null && other.Body?.Node == vehicle) || other.Node.IsBelow(car.Node)))
                return true;
        return false;
    }

    private static bool IsUsable(Collider? trigger) => trigger is { IsActiveAndEnabled: true };

    private static bool TouchesSphere(Collider trigger, Vector3 point, float radius) =>
        trigger.Bounds.Grown(radius).Contains(point) && Vector3.DistanceSquared(trigger.ClosestPoint(point), point) <= radius * radius;

    private static void FindInside(Collider trigger)
    {
        if (trigger is BoxCollider box)
            Physics.OverlapBox(
                box.Node.ToWorld(box.Centre),
                Vector3.Abs(box.Size) * box.Node.Scale,
                box.Node.Rotation,
                Inside,
                ZoneLayers,
                triggers: true
            );
        else
            Physics.OverlapBox(trigger.Bounds.Centre, trigger.Bounds.Size, Quaternion.Identity, Inside, ZoneLayers, triggers: true);
    }
}
