namespace Quarnby.Content;

/// <summary>The pictures of contracts: the packs that they ask for, piled up. Contracts with like piles share one.</summary>
internal sealed class GoodsStacks
{
    private const float Gap = 0.03f;

    private static readonly Photo View = new(300, 234) { Turn = 24, Above = 20 };

    private readonly Dictionary<string, Node> _piles = [];

    /// <summary>None where nothing can be drawn.</summary>
    public Sprite? PictureOf(ContractRequirement[] goods)
    {
        if (!Pictures.CanTake)
            return null;
        var packs = Array.ConvertAll(goods, good => (good.resourceType, Across: PacksAcross(good.amount, goods.Length)));
        var name = string.Join("+", packs);
        if (!_piles.TryGetValue(name, out var piles))
        {
            _piles[name] = piles = new(name);
            var left = 0f;
            foreach (var (type, across) in packs)
                left = Pile(piles, type, across, left);
        }
        return Pictures.Of(piles, View);
    }

    private static int PacksAcross(int amount, int kinds) =>
        amount < 3 ? 1
        : amount < 10 || kinds > 1 ? 2
        : 3;

    /// <summary>A pyramid of two layers at the most; answers where the next one may begin.</summary>
    private static float Pile(Node piles, ResourceType type, int across, float left)
    {
        var pack = CargoPackCatalog.Instance.GetPrefab(type)!.GetInChildren<ModelRenderer>(evenInactive: true)!;
        var bounds = pack.Model!.Bounds;
        var step = bounds.Size.X + Gap;
        for (var layer = 0; layer < 2; layer++)
        {
            for (var i = 0; i < across - layer; i++)
            {
                var corner = new Vector3(left + ((i + (layer / 2f)) * step), layer * bounds.Size.Y, -bounds.Size.Z / 2);
                new Node("Pack", piles) { LocalPosition = corner - bounds.Min }.Add<ModelRenderer>(r =>
                    (r.Model, r.Paint) = (pack.Model, pack.Paint)
                );
            }
        }
        return left + (across * step) + (3 * Gap);
    }
}
