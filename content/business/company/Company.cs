/*
 * Adds the company's manager to the scene and builds the sign on the office's lot. The model
 * carries a flat board with logo, name and a text for the time without a company;
 * CompanyBrandingUpdater receives these parts, along with an emitter for sparks, and is what
 * changes them later.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The company's manager, and its sign at the road before the office's lot.</summary>
internal static class Company
{
    /// <summary>
    /// Face is the middle of the lettering, 0.2 before the sign's middle. The navy panel ends at
    /// 0.17, so the board lies 0.03 clear of it.
    /// </summary>
    private static readonly Vector3 SignAt = new(-14, 0, 10.5f),
        Face = new(0, 3.4f, 0.2f);

    private static readonly Prop Sign = BuildingParts.LitAt(
        BuildingParts.Part("company sign", BuildSign, Prop.Upright(6.4f, 4.8f, 0.9f)),
        new(0, 4.8f, 1)
    );

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        // The manager gets its list of logos as it is created; their order is that of
        // CompanyLogos.
        scene.Add("CompanyManager").Add<CompanyManager>(static company => company.availableLogos = CompanyLogos.Make());
        var sign = Sign.PutOn(BuildingLots.SiteOn(scene, "slot_office"), SignAt);
        var (logo, name) = (CompanyDecals.Logo(190), CompanyDecals.Name(70, TextAlign.Centre));
        (name.Wraps, name.MaxLines) = (true, 2);
        // The text for a sign without a company sits in the same row as logo and name. Its node
        // goes to the updater as the unbranded part.
        var blank = Words("company_sign_vacant", 60, Theme.Text2OverWorld, FontWeight.Bold).Centred().Fill();
        (blank.Wraps, blank.HeightAlign) = (true, TextHeightAlign.Middle);
        var face = Row(16, logo, name.Size(100, 200).Grow(), blank).Size(560, 210);
        face.AsBoard(sign, Face, 0.01f);
        var sparks = Sparkle(sign, new(0, 4.8f, 0), width: 2.5f);
        sign.Add<CompanyBrandingUpdater>(updater =>
        {
            (updater.baseSignRenderer, updater.baseSignTextWorld, updater.unbranded) = (logo, name, blank.Node);
            (updater.signFace, updater.updateParticles) = (face.Node.Rect, sparks);
        });
    }

    /// <summary>
    /// The emitter starts switched off, so nothing sparkles until whoever holds it turns it on.
    /// </summary>
    public static ParticleEmitter Sparkle(Node parent, Vector3 at, float width) =>
        new Node("Sparkle", parent) { LocalPosition = at }.Add<ParticleEmitter>(sparks =>
        {
            (sparks.IsEmitting, sparks.IsBright, sparks.Color) = (false, true, Theme.Gold);
            (sparks.Rate, sparks.Duration, sparks.Life) = (60, 0.7f, 1.3f);
            (sparks.Size, sparks.Growth, sparks.Width) = (0.2f, 0.5f, width);
            (sparks.Speed, sparks.Spread, sparks.Gravity) = (3, 35, 0.3f);
        });

    private static void BuildSign(ModelKit kit)
    {
        // The plinth begins 0.4 below the ground and ends at 0.6, where the posts start, so uneven
        // ground leaves no gap under it.
        kit.Block(new(0, -0.4f, 0), new(6.6f, 1, 1.2f), Palette.Plinth, 0.05f);
        foreach (var i in kit.Row(5, new(1, 0, 0)))
            kit.Crown(BuildingParts.Leaves, i, (new Vector3(-2, 0.85f, 0), new(0.6f, 0.45f, 0.45f)));
        foreach (var _ in kit.BothSides())
            kit.Block(new(2.85f, 0.6f, 0), new(0.3f, 2, 0.26f), Palette.Teal, 0.03f);
        kit.Box(Face with { Z = 0 }, new(6.3f, 2.7f, 0.3f), Palette.White, 0.05f);
        // The navy panel is smaller but 0.04 deeper than the white one. It stands out by 0.02 at
        // front and back and leaves a white rim of 0.15 around it.
        kit.Box(Face with { Z = 0 }, new(6, 2.4f, 0.34f), BuildingParts.Navy, 0);
    }
}
