namespace Quarnby.Engine;

/// <summary>One texture of the atlas, filled shelf by shelf. When it is full it starts again, larger at first.</summary>
internal sealed class AtlasTexture(TextureKind kind, int size)
{
    private const int LargestSize = 4096,
        Gap = 1;

    private readonly List<(int Y, int Height, int Used)> _shelves = [];
    private int _top;
    private GpuTexture? _texture;

    public int Size { get; private set; } = size;

    public void Bind(int slot) => Texture.Bind(slot);

    private GpuTexture Texture => _texture ??= new(kind, Size, Size);

    /// <summary>Rows run upward. False when there is no room left.</summary>
    public bool TryAdd(int width, int height, ReadOnlySpan<byte> pixels, out Vector4 uv)
    {
        uv = default;
        if (!TryFindPlace(width + Gap, height + Gap, out var x, out var y))
            return false;
        Texture.Write(x, y, width, height, pixels);
        uv = new Vector4(x, y, x + width, y + height) / Size;
        return true;
    }

    private bool TryFindPlace(int width, int height, out int x, out int y)
    {
        (x, y) = (0, 0);
        var best = -1;
        for (var i = 0; i < _shelves.Count; i++)
        {
            var shelf = _shelves[i];
            if (shelf.Height < height || shelf.Height > (height * 5 / 4) + 4 || shelf.Used + width > Size)
                continue;
            if (best < 0 || shelf.Height < _shelves[best].Height)
                best = i;
        }
        if (best < 0)
        {
            if (_top + height > Size || width > Size)
                return false;
            best = _shelves.Count;
            _shelves.Add((_top, height, 0));
            _top += height;
        }
        (x, y) = (_shelves[best].Used, _shelves[best].Y);
        _shelves[best] = _shelves[best] with { Used = x + width };
        return true;
    }

    /// <summary>Forgets everything; larger if that is possible.</summary>
    public void Renew()
    {
        _shelves.Clear();
        _top = 0;
        if (Size >= LargestSize)
        {
            // What lay between the old letters would frame the new ones.
            _texture?.Clear();
            return;
        }
        Size *= 2;
        _texture?.Dispose();
        _texture = null;
    }
}
