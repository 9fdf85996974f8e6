namespace Quarnby;

/// <summary>Moves and paints a whole grid of instances in every frame, in each of the three ways that there are.</summary>
public sealed class InstanceLinkWaveDemo : KelvaneRegisterer
{
    private const int kJobBatch = 64;

    private ChunkLink _chunk = ChunkLink.Invalid;
    private (Node? Template, int Width, int Depth, float Spacing) _built;
    private float _builtAmplitude;
    private Vector3 _builtOrigin;
    private JobHandle? _waveHandle;

    // By instance; empty until the chunk is written.
    private int[] _slots = [];
    private Vector3[] _basePositions = [];
    private GPUTRSPatchEntry[] _patches = [];
    private GPUColorEntry[] _colorEntries = [];
    private Color32[] _colors32 = [];

    public enum UpdateMode
    {
        /// <summary>One by one, staged.</summary>
        Simple,

        /// <summary>One by one, at once.</summary>
        Unsafe,
        Batched,
    }

    public UpdateMode Mode { get; set; } = UpdateMode.Batched;
    public Node? Template { get; set; }
    public int GridWidth { get; set; } = 12;
    public int GridDepth { get; set; } = 12;
    public float Spacing { get; set; } = 1.5f;
    public float Amplitude { get; set; } = 1.5f;

    /// <summary>Radians a second.</summary>
    public float WaveSpeed { get; set; } = 3;

    /// <summary>Radians a metre.</summary>
    public float WaveFrequency { get; set; } = 0.6f;

    /// <summary>The share of all hues between trough and crest.</summary>
    public float HueSpread { get; set; } = 1;
    public float HueCycleSpeed { get; set; } = 0.15f;
    public float ColorSaturation { get; set; } = 0.9f;
    public float ColorValue { get; set; } = 1;

    private (Node? Template, int Width, int Depth, float Spacing) Grid =>
        (Template, Math.Max(1, GridWidth), Math.Max(1, GridDepth), Spacing);

    private Bounds Box =>
        Bounds.Around(_builtOrigin, new(_built.Spacing * _built.Width, (2 * _builtAmplitude) + 1, _built.Spacing * _built.Depth));

    protected override void OnInitialize()
    {
        _built = Grid;
        _builtAmplitude = Amplitude;
        _builtOrigin = Node.Position;
        var proto = Template is null ? -1 : RegisterRenderSignatureFromTemplate(Template);
        if (proto < 0)
        {
            Log.Warning(
                Template is null
                    ? "InstanceLinkWaveDemo: no template assigned."
                    : "InstanceLinkWaveDemo: the template needs a renderer with a model.",
                this
            );
            return;
        }
        _chunk = AllocChunk();
        var records = new InstanceData[_built.Width * _built.Depth];
        for (var i = 0; i < records.Length; i++)
            records[i] = new(BasePositionOf(i), Quaternion.Identity, Vector3.One, proto);
        WriteChunk(_chunk, records, Box, cullDistance: 0);
        KelvaneSystem?.RequestSnapAllViews();
    }

    protected override void OnShutdown()
    {
        CompleteJob();
        (_chunk, _slots) = (ChunkLink.Invalid, []);
    }

    protected override void OnChunkWritten(int chunkId)
    {
        var placed = Enumerable.Range(0, _built.Width * _built.Depth).Where(i => GetInstanceLink(_chunk, i).IsValid).ToArray();
        _slots = Array.ConvertAll(placed, i => GetInstanceLink(_chunk, i).GlobalKelvaneSlotIndex);
        _basePositions = Array.ConvertAll(placed, BasePositionOf);
        _patches = new GPUTRSPatchEntry[placed.Length];
        _colorEntries = new GPUColorEntry[placed.Length];
        _colors32 = new Color32[placed.Length];
    }

    protected override void Frame()
    {
        if (_registered)
            ApplyInspectorChanges();
        if (_slots.Length > 0)
            _waveHandle = Jobs.For(new WaveJob(this), _slots.Length, kJobBatch);
    }

    protected override void LateFrame()
    {
        if (!CompleteJob())
            return;
        PassClock.Lap("WaveDemo.CompleteJob");
        SubmitData();
        PassClock.Lap("WaveDemo.SubmitData");
    }

    private void ApplyInspectorChanges()
    {
        if (Grid != _built)
        {
            Shutdown();
            Initialize();
        }
        else if (Amplitude != _builtAmplitude)
        {
            _builtAmplitude = Amplitude;
            RecalculateChunkBounds(_chunk, Box);
        }
    }

    private Vector3 BasePositionOf(int index) =>
        _builtOrigin
        + (
            new Vector3((index % _built.Width) - ((_built.Width - 1) / 2f), 0, (index / _built.Width) - ((_built.Depth - 1) / 2f))
            * _built.Spacing
        );

    /// <summary>False when there was none.</summary>
    private bool CompleteJob()
    {
        (var job, _waveHandle) = (_waveHandle, null);
        job?.Complete();
        return job is not null;
    }

    private void SubmitData()
    {
        if (Mode == UpdateMode.Batched)
        {
            SetTRSBatchUnsafe(_patches, _slots, _slots.Length, skipFlipProcessing: false);
            SetColorBatchUnsafe(_colorEntries, _slots.Length);
            return;
        }
        for (var i = 0; i < _slots.Length; i++)
        {
            if (Mode == UpdateMode.Simple)
            {
                StagePosition(_slots[i], _patches[i].position);
                StageColor(_slots[i], _colors32[i]);
                continue;
            }
            SetPositionUnsafe(_slots[i], _patches[i].position);
            SetColorUnsafe(_slots[i], _colors32[i]);
        }
    }

    /// <summary>It takes the settings along, which may be changed while it runs.</summary>
    private readonly struct WaveJob(InstanceLinkWaveDemo demo) : IJobFor
    {
        private readonly float time = (float)Time.SinceStart,
            amplitude = demo.Amplitude,
            waveSpeed = demo.WaveSpeed,
            waveFrequency = demo.WaveFrequency,
            hueSpread = demo.HueSpread,
            hueCycleSpeed = demo.HueCycleSpeed,
            saturation = demo.ColorSaturation,
            value = demo.ColorValue;

        public void Execute(int index)
        {
            var (slot, rest) = ((uint)demo._slots[index], demo._basePositions[index]);
            var offset = amplitude * MathF.Sin((Vector3.Distance(rest, demo._builtOrigin) * waveFrequency) - (time * waveSpeed));
            demo._patches[index] = new(slot, GPUTRSPatchEntry.kPosition, rest + new Vector3(0, offset, 0), default, default);
            demo._colors32[index] = ColorForHeight(offset);
            demo._colorEntries[index] = new(slot, KelvaneJobHelpers.PackColor(demo._colors32[index]));
        }

        private Color32 ColorForHeight(float offset)
        {
            var hue = (time * hueCycleSpeed) + (((offset / Math.Max(amplitude, 0.0001f) * 0.5f) + 0.5f) * hueSpread);
            var rgb = (((HueToRgb(hue - MathF.Floor(hue)) - Vector3.One) * saturation) + Vector3.One) * value;
            return new Color(rgb.X, rgb.Y, rgb.Z);
        }

        private static Vector3 HueToRgb(float h) =>
            Vector3.Clamp(
                new(MathF.Abs((6 * h) - 3) - 1, 2 - MathF.Abs((6 * h) - 2), 2 - MathF.Abs((6 * h) - 4)),
                Vector3.Zero,
                Vector3.One
            );
    }
}
