namespace Quarnby.Content;

/// <summary>Who works at the casino, and who comes to it.</summary>
internal static class CasinoPeople
{
    public static readonly PersonLook Doorman = Townsfolk.Boss with { Colours = "suit #7A1826, lapel #D2A94E, tie #1C1D21" },
        Gentleman = Townsfolk.Boss with { Colours = "suit #1E2028, lapel #34373B, tie #8C1C2A, hair #7B7570", Belly = 0.7f },
        Barman = Townsfolk.Boss with { Colours = "suit #F2EEE4, lapel #24141A, tie #8C1C2A, hair #1E1816", Belly = 0.5f },
        Lady = Townsfolk.Woman with { Colours = "jacket #1F6A5E, stripe #D2A94E, paper #1F6A5E, pants #1F6A5E, hair #B9772F" };

    /// <summary>The workman's bib, in wine red over a white shirt, is a waistcoat.</summary>
    public static readonly PersonLook[] Croupiers =
    [
        Townsfolk.Man with
        {
            Colours = "shirt #F4EFE2, bib #5C101C, glove #F4EFE2, hair #1E1816",
            Belly = 0.5f,
        },
        Townsfolk.Man with
        {
            Colours = "shirt #F4EFE2, bib #5C101C, glove #F4EFE2, hair #3A2A1E, skin #8A5A3C",
            Moustache = true,
        },
    ];

    /// <summary>They are there when the picture comes back, unlike those outside, who come one by one.</summary>
    public static void Add(Node hall, PersonLook look, float x, float z, float turn, Pastime pastime = Pastime.Wait)
    {
        if (GraphicsSettings.CanDraw)
            Bystanders.Bring(
                new(look, pastime, hall.ToWorld(new(x, 0, z)), turn) { IsIndoors = true },
                FigureKinds.Human.Make(look),
                hall,
                LocalPlayerRig.PlayerTransform
            );
    }
}
