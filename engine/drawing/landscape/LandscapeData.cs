namespace Quarnby.Engine;

/// <summary>The shape of a <see cref="Landscape"/> and what grows on it. All grids run row by row from the south-west.</summary>
public sealed class LandscapeData
{
    private byte[][]? _layers;

    public required Vector3 Size { get; init; }

    /// <summary>A square grid over the whole of <see cref="Size"/>.</summary>
    public required HeightGrid Heights { get; init; }

    /// <summary>The height in that grid at which the landscape begins.</summary>
    public float Floor { get; init; }

    /// <summary>Cells along an edge of each detail layer.</summary>
    public int DetailResolution { get; init; }
    internal int DetailResolutionPerPatch { get; init; } = 16;
    public int DetailPatchCount => DetailResolutionPerPatch > 0 ? DetailResolution / DetailResolutionPerPatch : 0;
    public DetailScatterMode ScatterMode { get; init; }
    public DetailPrototype[]? DetailPrototypes { get; set; } = [];

    /// <summary>Makes a layer for each detail prototype, a byte a cell. Called when they are first needed, which may be never.</summary>
    public Func<byte[][]>? Sow { get; init; }

    /// <summary>Cells along an edge of <see cref="IsSolid"/>; 0 = no holes.</summary>
    public int HolesResolution { get; init; }
    public bool[] IsSolid { get; init; } = [];

    /// <summary>Templates.</summary>
    public Node?[] TreePrototypes { get; set; } = [];
    public TreeInstance[]? Trees { get; set; } = [];

    // How texture grass waves.
    public float WavingSpeed { get; set; } = 0.5f;
    public float WavingAmount { get; set; } = 0.5f;
    public float WavingStrength { get; set; } = 0.5f;
    public Color WavingTint { get; set; } = Color.White;

    private byte[][] Layers => _layers ??= Sow?.Invoke() ?? [];

    /// <summary>Metres from the landscape's corner, and above its floor.</summary>
    internal float HeightAt(float x, float z) => Heights.HeightAt(Heights.Corner.X + x, Heights.Corner.Y + z) - Floor;

    public ReadOnlySpan<byte> DetailLayer(int layer) => layer < Layers.Length ? Layers[layer] : [];

    /// <summary>The layers that have anything in a square of cells, ascending.</summary>
    public int[] LayersIn(int x, int z, int edge) => [.. Enumerable.Range(0, Layers.Length).Where(layer => HasAny(layer, x, z, edge))];

    /// <summary>A plain scatter of one layer over a patch, the same every time: as many to a cell as its byte says.</summary>
    public List<DetailPlace> Scatter(int patchX, int patchZ, int layer, float density)
    {
        var places = new List<DetailPlace>();
        var prototype = DetailPrototypes![layer];
        var edge = DetailResolutionPerPatch;
        var dice = new Random((((layer * DetailPatchCount) + patchZ) * DetailPatchCount) + patchX);
        var perValue = (prototype.UsesDensityScaling ? density : 1) * (ScatterMode == DetailScatterMode.Coverage ? 1 / 255f : 1);
        var cells = DetailLayer(layer);
        for (var i = 0; i < edge * edge && !cells.IsEmpty; i++)
        {
            var (column, row) = ((patchX * edge) + (i % edge), (patchZ * edge) + (i / edge));
            for (var left = (int)((cells[(row * DetailResolution) + column] * perValue) + dice.NextSingle()); left > 0; left--)
            {
                var (u, v) = ((column + dice.NextSingle()) / DetailResolution, (row + dice.NextSingle()) / DetailResolution);
                var (size, yaw) = (dice.NextSingle(), MathF.Tau * dice.NextSingle());
                if (IsHole(u, v))
                    continue;
                var position = new Vector3(u * Size.X, HeightAt(u * Size.X, v * Size.Z), v * Size.Z);
                var width = Maths.Lerp(prototype.MinWidth, prototype.MaxWidth, size);
                places.Add(new(position, width, Maths.Lerp(prototype.MinHeight, prototype.MaxHeight, size), yaw));
            }
        }
        return places;
    }

    private bool IsHole(float u, float v)
    {
        return HolesResolution > 0 && !IsSolid[(CellOf(v) * HolesResolution) + CellOf(u)];

        int CellOf(float share) => Math.Min((int)(share * HolesResolution), HolesResolution - 1);
    }

    private bool HasAny(int layer, int x, int z, int edge)
    {
        for (var row = z; row < z + edge; row++)
            if (Layers[layer].AsSpan((row * DetailResolution) + x, edge).ContainsAnyExcept((byte)0))
                return true;
        return false;
    }
}
