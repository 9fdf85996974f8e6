namespace Quarnby;

/// <summary>Tells the registration zone who enters and leaves a collider on another node.</summary>
public sealed class TriggerForwarder : Component
{
    public CompanyRegistrationTrigger? target;

    protected override void TriggerEntered(Collider other) => target.Live?.HandleTriggerEnter(other);

    protected override void TriggerLeft(Collider other) => target.Live?.HandleTriggerExit(other);

    public void SetTarget(CompanyRegistrationTrigger zone) => target = zone;
}
