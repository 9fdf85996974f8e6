namespace Quarnby.Engine;

/// <summary>One source of sound (hit, noise, tone, engine, grains or an instrument) and what is done to it, in the order of the members.</summary>
internal sealed class LayerRecipe
{
    /// <summary>Name of the material that is hit.</summary>
    public string? Hit { get; init; }

    /// <summary>white, pink or brown.</summary>
    public string? Noise { get; init; }

    /// <summary>sine, tri, saw, pulse or fm.</summary>
    public string? Tone { get; init; }
    public EngineRecipe? Engine { get; init; }
    public GrainRecipe? Grains { get; init; }
    public string? Instrument { get; init; }

    /// <summary>Of an instrument: time, note number and strength of each.</summary>
    public float[] Notes { get; init; } = [];

    /// <summary>Lengthens the notes.</summary>
    public float Hold { get; init; }

    /// <summary>When the layer starts.</summary>
    public float At { get; init; }
    public float Length { get; init; }
    public Curve Hz { get; init; } = 440;

    /// <summary>In an instrument: Hz as a multiple of the note.</summary>
    public float Ratio { get; init; } = 1;

    // Of a hit: 0 rubber to 1 steel; factor on its decay; place of the blow; semitones above pitch at the start.
    public float Hardness { get; init; } = 0.4f;
    public float Ring { get; init; } = 1;
    public float Spot { get; init; } = 0.31f;
    public float Bend { get; init; }
    public float BendTime { get; init; } = 0.03f;

    // Of a tone: share of the high part; ratio and strength of the modulator; copies and the cents they are spread over; Hz and cents.
    public float PulseWidth { get; init; } = 0.5f;
    public Curve[]? Fm { get; init; }
    public int Copies { get; init; } = 1;
    public float Detune { get; init; }
    public float[]? Vibrato { get; init; }

    /// <summary>Attack, hold, and time to fall by 60 dB.</summary>
    public float[]? Envelope { get; init; }
    public Curve? Level { get; init; }

    /// <summary>Hz and decibels of a smooth random level, and the semitones by which the filters follow it.</summary>
    public float[]? Sway { get; init; }
    public float FilterSway { get; init; }

    /// <summary>Hz and decibels of regular dips.</summary>
    public float[]? Tremolo { get; init; }
    public FilterRecipe[] Filters { get; init; } = [];

    /// <summary>Hz, decay, damping in Hz, share and sign of a tube: −1 for one that is closed at one end.</summary>
    public float[]? Pipe { get; init; }
    public float Drive { get; init; }
    public Curve? Gate { get; init; }
    public float Db { get; init; }
}
