namespace Quarnby.Engine;

/// <summary>What a <see cref="ComputeProgram"/> was given under one name.</summary>
internal sealed class ComputeInput(string name)
{
    private int[] _words = [];
    private int _length;

    public string Name { get; } = name;
    public GraphicsBuffer? Buffer { get; set; }
    public GraphicsPicture? Picture { get; set; }
    public ReadOnlySpan<int> Words => _words.AsSpan(0, _length);

    /// <summary>Grows when the words change.</summary>
    public int Version { get; private set; }

    public void Set(ReadOnlySpan<int> words)
    {
        if (words.SequenceEqual(Words))
            return;
        if (_words.Length < words.Length)
            _words = new int[words.Length];
        words.CopyTo(_words);
        _length = words.Length;
        Version++;
    }
}
