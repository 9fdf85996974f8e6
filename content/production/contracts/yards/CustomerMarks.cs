namespace Quarnby.Content;

/// <summary>The "!" of a customer who has offers and the "?" of one who waits for goods, in these colours.</summary>
internal sealed class CustomerMarks(string offers, string waits)
{
    private readonly Model _exclamation = Mark($"exclamation mark {offers}", offers, BuildExclamation);
    private readonly Model _question = Mark($"question mark {waits}", waits, BuildQuestion);

    /// <summary>Both begin hidden.</summary>
    public (Node Root, Node Exclamation, Node Question) PutAbove(Node customer)
    {
        var signs = new Node("Signs", customer) { LocalPosition = new(0, 2.35f, 0) };
        return (signs, AddMark(signs, _exclamation), AddMark(signs, _question));
    }

    private static Node AddMark(Node signs, Model model)
    {
        var mark = new Node(model.Name, signs) { IsActive = false };
        mark.Add<ModelRenderer>(r => r.Model = model);
        mark.Add<Bobs>();
        return mark;
    }

    private static Model Mark(string name, string color, Action<ModelKit, Finish> build) =>
        ModelRecipe.Make(
            name,
            kit => BuildMark(kit, (Finish.Of(color, 0.5f) with { Glow = 0.7f }).Flat, build),
            Baking.Floating with
            {
                Levels = 1,
            }
        );

    private static void BuildMark(ModelKit kit, Finish finish, Action<ModelKit, Finish> build)
    {
        kit.Ball(new(0, 0.1f, 0), 0.1f, finish);
        build(kit, finish);
    }

    private static void BuildExclamation(ModelKit kit, Finish finish) =>
        kit.Lathe(finish, 12, (0, 0.27f), (0.06f, 0.29f), (0.125f, 0.78f), (0.1f, 0.86f), (0, 0.89f));

    private static void BuildQuestion(ModelKit kit, Finish finish) =>
        kit.Tube(
            finish,
            0.068f,
            8,
            new(0, 0.28f, 0),
            new(0.02f, 0.41f, 0),
            new(0.16f, 0.53f, 0),
            new(0.2f, 0.67f, 0),
            new(0.14f, 0.79f, 0),
            new(0, 0.84f, 0),
            new(-0.13f, 0.79f, 0),
            new(-0.19f, 0.66f, 0)
        );
}
