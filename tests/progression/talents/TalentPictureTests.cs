/*
 * Checks against the talent catalogue that pictures and localised texts exist for its entries.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TalentPictureTests
{
    [Fact]
    public void Every_talent_has_a_picture_and_its_texts()
    {
        using var stage = Stage.NewGame();
        List<string> ids = [];
        TalentIcons.CollectIds(ids);
        // The icon list must hold each node id, but may hold more.
        Assert.Superset(TalentCatalog.Nodes.Select(static node => node.id).ToHashSet(), ids.ToHashSet());
        // Upper case is passed on purpose: the lookup has to find a picture whatever the case of
        // the id.
        Assert.All(ids, id => Assert.NotNull(TalentIcons.For(id.ToUpperInvariant())));
        string[] keys =
        [
            .. TalentCatalog.Nodes.SelectMany(n => new[] { n.NameKey, n.DescKey }),
            .. TalentCatalog.Milestones.SelectMany(m => new[] { m.a.NameKey, m.a.DescKey, m.b.NameKey, m.b.DescKey }),
            .. TalentCatalog.Hybrids.SelectMany(h => new[] { h.NameKey, h.DescKey }),
        ];
        Assert.All(keys, key => Assert.True(Loc.Has(key)));
    }
}
