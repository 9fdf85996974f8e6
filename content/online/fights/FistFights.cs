namespace Quarnby.Content;

/// <summary>What a fist fight shows and plays. Its numbers are the defaults of <see cref="FistFightConfig"/>.</summary>
internal static class FistFights
{
    [Resource(FistFightConfig.ResourcePath)]
    private static FistFightConfig Config()
    {
        var clips = FigureKinds.Human.Clips;
        return new()
        {
            stanceClip = clips["Stance"],
            blockClip = clips["Block"],
            blockLowClip = clips["BlockLow"],
            dodgeClip = clips["Dodge"],
            punchLeftClip = clips["PunchL"],
            punchRightClip = clips["PunchR"],
            punchBodyLeftClip = clips["PunchBodyL"],
            punchBodyRightClip = clips["PunchBodyR"],
            hitLightClip = clips["HitLight"],
            hitLeftClip = clips["HitL"],
            hitRightClip = clips["HitR"],
            hitBody1Clip = clips["HitBody1"],
            hitBody2Clip = clips["HitBody2"],
            blockHitLowClip = clips["BlockHitLow"],
            blockHitHighClip = clips["BlockHitHigh"],
            getUpClip = clips["GetUp"],
            hitSounds = ["punch"],
            heavyHitSounds = ["punch_heavy"],
            blockSounds = ["punch_block"],
            knockoutSound = "knockout",
            swingSound = "fight_swing",
            bellSound = "fight_bell",
            hitVfxPrefab = HitEffect(),
            hudPrefab = FistFightHudLayout.Make,
        };
    }

    private static Node HitEffect()
    {
        var effect = new Node("Hit");
        Burst("Puffs", count: 10, size: 0.07f, speed: 1.7f, new(1, 0.96f, 0.88f, 0.6f)).Growth = 2.5f;
        var sparks = Burst("Sparks", count: 4, size: 0.04f, speed: 3.2f, Theme.Gold);
        (sparks.Growth, sparks.IsBright) = (0.5f, true);
        return effect;

        ParticleEmitter Burst(string name, int count, float size, float speed, Color color) =>
            new Node(name, effect).Add<ParticleEmitter>(burst =>
            {
                (burst.Most, burst.Size, burst.Color) = (count, size, color);
                (burst.Speed, burst.Spread, burst.Width) = (speed, 65, 0.15f);
                (burst.Life, burst.Drift, burst.IsEmitting) = (0.3f, 0, false);
            });
    }
}
