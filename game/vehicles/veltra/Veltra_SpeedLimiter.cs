namespace Quarnby;

/// <summary>A zone that vehicles can't cross fast: the faster they are, the more it damps them.</summary>
public sealed class Veltra_SpeedLimiter : Veltra_GenericComponent
{
    private const float DampingByKmh = 0.02f;

    protected override void TriggerStayed(Collider other)
    {
        if (other.Node.GetInParents<Veltra_CarController>() is { } car)
            car.Node.GetOrAdd<Slowed>().By(car.absoluteSpeed * DampingByKmh);
    }

    /// <summary>On a vehicle in such zones. It keeps the vehicle's own damping until the last one is left.</summary>
    private sealed class Slowed : Component
    {
        private float? _own;
        private bool _isInside;

        public void By(float damping)
        {
            if (Get<Body>() is not { } body)
                return;
            _own ??= body.Damping;
            (body.Damping, _isInside) = (damping, true);
        }

        protected override void PhysicsStep()
        {
            if (!_isInside)
                Destroy();
            _isInside = false;
        }

        protected override void Deactivated()
        {
            if (_own is { } own)
                Get<Body>()?.Damping = own;
        }
    }
}
