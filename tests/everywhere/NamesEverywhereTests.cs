using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public class NamesEverywhereTests
{
    [Fact]
    public void All_that_is_looked_up_by_name_exists()
    {
        using var stage = Stage.NewGame();
        var nodes = AllNodes();
        var names = nodes.Select(static n => n.Name).Concat(Given(".ctor", "set_Name")).ToHashSet();
        var tags = Given("set_Tag").ToHashSet();
        var objects = Literals
            .PassedTo(typeof(Node), nameof(Node.Find), nameof(Node.FindDeep))
            .Concat(Literals.PassedTo(typeof(Scenes), nameof(Scenes.FindNamed)));

        Findings.None(
            [
                .. Missing("object", objects, path => path.Split('/').All(names.Contains)),
                .. Missing(
                    "object",
                    Literals.ComparedWith(typeof(Node), nameof(Node.Name)),
                    part => names.Any(n => n.Contains(part, StringComparison.OrdinalIgnoreCase))
                ),
                .. Missing("tag", Literals.PassedTo(typeof(Scenes), nameof(Scenes.FindTagged)), tags.Contains),
                .. Missing("resource", Literals.PassedTo(typeof(Resources), nameof(Resources.Load)), Resources.Exists),
                .. Missing("scene", Literals.PassedTo(typeof(Scenes), nameof(Scenes.LoadAsync)), Scenes.Exists),
                .. Missing("icon", Literals.PassedTo(typeof(Icons), nameof(Icons.Get)), static name => Icons.Find(name) is not null),
                .. Missing(
                    "sound",
                    Literals.PassedTo(typeof(SoundLibrary), nameof(SoundLibrary.Find)),
                    static name => GameSfx.GetClip(name) is not null
                ),
            ],
            "correct the name, or make the thing in content/. Else mark the method or field that names it [Unplaced(\"why\")]."
        );
    }

    [Fact]
    public void No_two_models_share_a_name_and_drive_each_other_from_the_cache() =>
        Findings.None(
            [
                .. ModelRecipe
                    .FindAll(typeof(GameScene).Assembly)
                    .GroupBy(static model => model.Name)
                    .Where(static alike => alike.Count() > 1)
                    .Select(static alike => $"{alike.Count()} models are called \"{alike.Key}\""),
            ],
            "name each for what sets it apart."
        );

    private static IEnumerable<string> Missing(string kind, IEnumerable<Literal> asked, Func<string, bool> exists)
    {
        Assert.NotEmpty(asked);
        return asked.Where(l => !exists(l.Text) && !l.IsExcused).Select(l => $"there is no {kind} {l}");
    }

    private static IEnumerable<string> Given(params string[] toNode) => Literals.PassedTo(typeof(Node), toNode).Select(static l => l.Text);

    /// <summary>Of the running game and of all templates, for the names that are computed or come from data.</summary>
    private static List<Node> AllNodes()
    {
        List<Node> nodes = [.. Resources.NamesIn("").ToList().Select(Resources.Load<Node>).OfType<Node>()];
        foreach (var scene in Scenes.All.Append(Scenes.Kept))
            nodes.AddRange([.. scene.Roots]);
        for (var i = 0; i < nodes.Count; i++)
            nodes.AddRange([.. nodes[i].Children]);
        return nodes;
    }
}
