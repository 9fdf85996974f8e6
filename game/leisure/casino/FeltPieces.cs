namespace Quarnby;

/// <summary>The cards and chips on one table, which are laid out anew after each change and used again.</summary>
internal sealed class FeltPieces(Node owner)
{
    private const int UsualMinBet = 10;

    private readonly Dictionary<Node, Pool> _pools = [];

    /// <summary>How many have been laid since <see cref="Begin"/>.</summary>
    public int Count { get; private set; }

    /// <summary>One more chip for each factor of √10 above the least bet.</summary>
    public static int StackHeight(int amount, int most)
    {
        var ratio = (double)amount / (CasinoManager.Instance?.MinBet ?? UsualMinBet);
        return Math.Clamp(1 + (int)(2 * Math.Log10(Math.Max(ratio, 1))), 1, Math.Max(most, 1));
    }

    /// <summary>For a table that was given no models.</summary>
    public static Node PlainChip(float thickness) =>
        Plain("ChipTemplate (auto)", kit => kit.Cylinder(default, new(0, thickness, 0), 0.0195f, new(Color.White), 16, 0));

    public static Node Plain(string name, Action<ModelKit> build) =>
        new Node(name).Add<ModelRenderer>(renderer => renderer.Model = ModelRecipe.Make(name, build, new() { Levels = 1 })).Node;

    public void Begin()
    {
        Count = 0;
        foreach (var pool in _pools.Values)
            pool.used = 0;
    }

    public void Lay(string name, Node template, Vector3 position, Quaternion rotation)
    {
        if (!_pools.TryGetValue(template, out var pool))
            _pools[template] = pool = new();
        if (pool.used == pool.pieces.Count)
            pool.pieces.Add(null);
        var piece = pool.pieces[pool.used] = pool.pieces[pool.used].Live ?? Make(name, template);
        pool.used++;
        Count++;
        piece.SetPlace(position, rotation);
        piece.IsActive = true;
    }

    /// <summary>Hides what was not laid again.</summary>
    public void End()
    {
        foreach (var pool in _pools.Values)
            for (var i = pool.used; i < pool.pieces.Count; i++)
                pool.pieces[i].Live?.IsActive = false;
    }

    private Node Make(string name, Node template)
    {
        var piece = template.Copy(owner);
        piece.Name = name;
        foreach (var collider in piece.GetAllInChildren<Collider>(evenInactive: true))
            collider.Destroy();
        return piece;
    }

    private sealed class Pool
    {
        public readonly List<Node?> pieces = [];
        public int used;
    }
}
