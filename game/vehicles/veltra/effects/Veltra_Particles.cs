namespace Quarnby;

/// <summary>
/// Sparks of crashes, scrapes and bare rims, and the smoke of skidding tyres. All emitters are made when the vehicle is first
/// driven, and then only moved and switched.
/// </summary>
public sealed class Veltra_Particles : Veltra_Component
{
    /// <summary>Metres a second between two that meet.</summary>
    private const float CrashesFrom = 5,
        ScrapesFrom = 2;
    private const float RimSparksFromRPM = 250;

    /// <summary>None takes those of the settings.</summary>
    public Node? contactSparklePrefab,
        scratchSparklePrefab,
        wheelSparklePrefab;

    /// <summary>Layers that strike sparks when they are scraped, as bits.</summary>
    public int collisionFilter = ~0;
    public int maximumContactSparkle = 5;

    /// <summary>km/h of the vehicle or the tyre.</summary>
    public float smokesFromSpeed;

    private bool _isFitted;

    public List<ParticleEmitter> contactSparkeList { get; } = [];
    public List<ParticleEmitter> scratchSparkeList { get; } = [];
    public List<WheelParticles> wheelParticles { get; } = [];

    /// <summary>What one wheel throws up.</summary>
    /// <param name="allWheelParticles">One for each of <see cref="Veltra_GroundMaterials.frictions"/>.</param>
    public sealed record WheelParticles(
        Veltra_WheelCollider wheelCollider,
        Veltra_WheelSlipParticles?[] allWheelParticles,
        ParticleEmitter? rimSparks
    )
    {
        /// <summary>A hot tyre smokes most.</summary>
        public void EnableParticleByIndex(int index, float slip, float temperature)
        {
            for (var i = 0; i < allWheelParticles.Length; i++)
                allWheelParticles[i].Live?.Emit(i == index, Maths.InverseLerp(20, 125, temperature) * slip);
        }

        public void DisableParticles() => EnableParticleByIndex(-1, 0, 0);
    }

    protected override void Frame()
    {
        if (!_isFitted && CarController is { IsEnabled: true } car)
            Fit(car);
        foreach (var particles in wheelParticles)
        {
            var wheel = particles.wheelCollider;
            var rolls = wheel is { IsEnabled: true, IsRolling: true };
            particles.rimSparks?.IsEmitting = rolls && wheel.deflated && MathF.Abs(wheel.WheelRPM) >= RimSparksFromRPM;
            if (rolls && wheel is { isSkidding: true, isGrounded: true } && SpeedAt(wheel) >= smokesFromSpeed)
                particles.EnableParticleByIndex(wheel.groundIndex, wheel.TotalSlip, wheel.totalWheelTemp);
            else
                particles.DisableParticles();
        }
    }

    private float SpeedAt(Veltra_WheelCollider wheel) => MathF.Max(CarController?.absoluteSpeed ?? 0, MathF.Abs(wheel.wheelRPM2Speed));

    public override void Reload()
    {
        StopScraping();
        foreach (var particles in wheelParticles)
        {
            particles.rimSparks?.Stop();
            particles.DisableParticles();
        }
    }

    public void OnCollision(Collision collision)
    {
        if (!IsEnabled || collision.Contacts is not [var contact, ..] || collision.RelativeVelocity.Length() < CrashesFrom)
            return;
        if (contactSparkeList.Find(static s => !s.IsPlaying) is { } sparks)
            Strike(sparks, contact, collision.Impulse.Length() / 500);
    }

    public void OnCollisionStay(Collision collision)
    {
        if (!IsEnabled)
            return;
        var speed = collision.RelativeVelocity.Length();
        if (collision.Contacts.Count == 0 || speed < ScrapesFrom)
            StopScraping();
        else if ((collisionFilter & (1 << collision.OtherNode.Layer)) != 0)
            for (var i = 0; i < Math.Min(collision.Contacts.Count, scratchSparkeList.Count); i++)
                if (!scratchSparkeList[i].IsPlaying)
                    Strike(scratchSparkeList[i], collision.Contacts[i], speed);
    }

    public void OnCollisionExit(Collision collision) => StopScraping();

    private void StopScraping()
    {
        foreach (var sparks in scratchSparkeList)
            sparks.Stop();
    }

    private static void Strike(ParticleEmitter sparks, ContactPoint contact, float rate)
    {
        (sparks.Node.Position, sparks.Rate) = (contact.Point, rate);
        sparks.Play();
    }

    private void Fit(Veltra_CarController car)
    {
        _isFitted = true;
        Fill(contactSparkeList, contactSparklePrefab ?? VeltraSettings?.contactParticles);
        Fill(scratchSparkeList, scratchSparklePrefab ?? VeltraSettings?.scratchParticles);
        foreach (var wheel in car.AllWheelColliders)
        {
            var smokes = Array.ConvertAll(
                VeltraGroundMaterials?.frictions ?? [],
                ground => Idle(ground.groundParticles, wheel.Node)?.Get<Veltra_WheelSlipParticles>()
            );
            wheelParticles.Add(new(wheel, smokes, Idle(wheelSparklePrefab ?? VeltraSettings?.wheelSparkleParticles, wheel.Node)));
        }
    }

    private void Fill(List<ParticleEmitter> pool, Node? template)
    {
        while (pool.Count < maximumContactSparkle && Idle(template, Node) is { } sparks)
            pool.Add(sparks);
    }

    private static ParticleEmitter? Idle(Node? template, Node parent)
    {
        var emitter = template?.Copy(parent).Get<ParticleEmitter>();
        emitter?.Stop();
        return emitter;
    }
}
