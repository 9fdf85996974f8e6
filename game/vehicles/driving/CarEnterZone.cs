namespace Quarnby;

/// <summary>On the zone beside a vehicle where the player can get in.</summary>
public sealed class CarEnterZone : Component
{
    public CarEnterExit? car;

    protected override void TriggerEntered(Collider other)
    {
        if (other.Node.Tag == "Player")
            car.Live?.OfferEntry();
    }

    protected override void TriggerLeft(Collider other)
    {
        if (other.Node.Tag == "Player")
            car.Live?.WithdrawOffer();
    }
}
