namespace Quarnby.Engine;

/// <summary>
/// Smoke, dust and spray: soft discs that leave the node along its up axis, grow, slow down and fade. They stay in the world
/// where the node left them.
/// </summary>
public class ParticleEmitter : Component, IDrawSource
{
    /// <summary>Metres from the eye. Fumes that drift closer would hide everything behind them, as when a vehicle backs up.</summary>
    private const float MistBegins = 2,
        MistIsFull = 6;

    private static readonly Material Mist = MakeMist();

    private Particle[] _particles = [];
    private int _count;
    private float _owed,
        _played;
    private uint _chance = 1;
    private Vector3 _centre;
    private float _radius;

    private struct Particle
    {
        public Vector3 Position,
            Velocity;
        public float Age,
            Life,
            Size,
            Turn;
    }

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; } = 10;
    public float Life { get; set; } = 2;
    public float Size { get; set; } = 0.3f;

    /// <summary>How many times as large a particle ends as it began.</summary>
    public float Growth { get; set; } = 3;
    public float Speed { get; set; } = 1;

    /// <summary>Degrees to each side of the up axis.</summary>
    public float Spread { get; set; } = 15;

    /// <summary>Radius of the place where they appear.</summary>
    public float Width { get; set; }
    public Color Color { get; set; } = new(0.8f, 0.8f, 0.8f, 0.5f);

    /// <summary>Share of the world's gravity; negative rises.</summary>
    public float Gravity { get; set; }

    /// <summary>Share of its speed that a particle loses in a second.</summary>
    public float Drag { get; set; } = 0.5f;

    /// <summary>Share of the wind that carries them.</summary>
    public float Drift { get; set; } = 0.5f;

    /// <summary>Glows instead of taking light: sparks and flames.</summary>
    public bool IsBright { get; set; }

    /// <summary>Thins out toward its rim instead of billowing: fumes and dust.</summary>
    public bool IsMisty { get; set; }

    /// <summary>Seconds of its way over which a particle is drawn out: drops.</summary>
    public float Streak { get; set; }
    public int Most { get; set; } = 200;

    /// <summary>Seconds after which it stops by itself; 0 goes on.</summary>
    public float Duration { get; set; }

    public bool IsEmitting { get; set; } = true;
    public bool IsPlaying => IsEmitting || _count > 0;

    public void Play() => (IsEmitting, _played) = (true, 0);

    /// <summary>No new ones; those in the air stay their time, unless they are to go at once.</summary>
    public void Stop(bool clear = false)
    {
        IsEmitting = false;
        if (clear)
            _count = 0;
    }

    public void Emit(int count)
    {
        for (var i = 0; i < count; i++)
            EmitOne(0);
    }

    protected internal override void Activated() => DrawSources.Add(this);

    protected internal override void Deactivated()
    {
        DrawSources.Remove(this);
        _count = 0;
    }

    protected internal override void Frame()
    {
        if (_count == 0 && !IsEmitting)
            return;
        MoveAll(Time.Delta);
        if (!IsEmitting)
            return;
        _owed = Math.Min(_owed + (Rate * Time.Delta), Most);
        for (; _owed >= 1; _owed--)
            EmitOne(Time.Delta * Random());
        _played += Time.Delta;
        IsEmitting = Duration <= 0 || _played < Duration;
    }

    private void EmitOne(float age)
    {
        if (_count >= Most)
            return;
        if (_count == _particles.Length)
            Array.Resize(ref _particles, Math.Min(Most, Math.Max(16, _count * 2)));
        var matrix = Node.Matrix;
        var around = Random() * MathF.Tau;
        var aside = MathF.Tan(Spread * Maths.ToRadians) * MathF.Sqrt(Random());
        var (sin, cos) = MathF.SinCos(around);
        var direction = Vector3.Normalize(new Vector3(cos * aside, 1, sin * aside));
        var velocity = Vector3.TransformNormal(direction, matrix) * (Speed * (0.7f + (0.6f * Random())));
        _particles[_count++] = new()
        {
            Position = Vector3.Transform(new Vector3(cos, 0, sin) * (Width * Random()), matrix) + (velocity * age),
            Velocity = velocity,
            Age = age,
            Life = Life * (0.7f + (0.6f * Random())),
            Size = Size * (0.7f + (0.6f * Random())),
            Turn = Random() * MathF.Tau,
        };
    }

    private void MoveAll(float seconds)
    {
        var pull = new Vector3(0, -9.81f * Gravity, 0) * seconds;
        var wind = new Vector3(Daylight.Wind.X, 0, Daylight.Wind.Y) * (Drift * seconds);
        var kept = MathF.Pow(Math.Clamp(1 - Drag, 0.001f, 1), seconds);
        var bounds = Bounds.None;
        for (var i = 0; i < _count; i++)
        {
            ref var p = ref _particles[i];
            p.Age += seconds;
            if (p.Age >= p.Life)
            {
                p = _particles[--_count];
                i--;
                continue;
            }
            p.Velocity = (p.Velocity * kept) + pull;
            p.Position += (p.Velocity * seconds) + (wind * (p.Age / p.Life));
            bounds = bounds.With(p.Position);
        }
        (_centre, _radius) = _count == 0 ? (Node.Position, 0) : (bounds.Centre, (bounds.Size.Length() / 2) + (Size * Growth));
    }

    void IDrawSource.AddTo(DrawList list, View view)
    {
        if (view.IsShadow || _count == 0 || !view.Sees(_centre, _radius))
            return;
        var material =
            IsBright ? Material.Halo
            : IsMisty ? Mist
            : Material.Particle;
        foreach (ref readonly var p in _particles.AsSpan(0, _count))
        {
            var age = p.Age / p.Life;
            var distance = view.DistanceTo(p.Position);
            var fade = Maths.SmoothStep(0, 0.15f, age) * (1 - Maths.SmoothStep(0.4f, 1, age)) * Color.A;
            if (IsMisty)
                fade *= Maths.SmoothStep(MistBegins, MistIsFull, distance);
            var size = p.Size * (1 + ((Growth - 1) * MathF.Sqrt(age))) / 2;
            var disc = Instance.Disc(p.Position, size, Color, fade, p.Turn + age, p.Velocity * (Streak / 2));
            list.Add(DiscMesh.Disc, material, disc, distance);
        }
    }

    private static Material MakeMist()
    {
        var mist = Material.Particle.Copy("Mist");
        mist.Values.Set("_Softness", 1.5f);
        return mist;
    }

    /// <summary>Of its own, so that what one sees never changes what happens in the game.</summary>
    private float Random()
    {
        _chance = (_chance * 747796405) + 2891336453;
        var word = ((_chance >> (int)((_chance >> 28) + 4)) ^ _chance) * 277803737;
        return ((word >> 22) ^ word) / 4294967296f;
    }
}
