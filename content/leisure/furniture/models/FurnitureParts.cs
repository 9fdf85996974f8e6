/*
 * Builds the furniture pieces that the models share, from slabs, rods and knobs up to tables,
 * chairs and teapots, out of the shapes a ModelKit draws. The extension block hangs them on the
 * kit, so larger pieces call smaller ones as if they were the kit's own. Small pieces choose their
 * sharpness and number of sides from their size. Positions are metres in the kit's current
 * placement, with Y up and the front towards positive Z. A piece that moves the kit does so within
 * a using or a loop, so the move ends with the piece.
 */
namespace Quarnby.Content;

/// <summary>The stuffs and parts that furniture shares. A part's point is the middle of its foot, unless it says otherwise.</summary>
internal static class FurnitureParts
{
    public static readonly Finish Pine = Finish.Of("#DDB67E", 0.15f),
        Oak = Finish.Of("#B9854F", 0.25f),
        Walnut = Finish.Of("#7F5236", 0.3f),
        Ebony = Finish.Of("#38353A", 0.4f),
        Brass = Finish.Of("#D9B25A", 0.6f),
        Gold = Finish.Of("#F5C542", 0.8f),
        Copper = Finish.Of("#C9784A", 0.65f),
        Iron = Palette.DarkSteel,
        Chrome = Palette.Chrome,
        Enamel = Finish.Of("#F7F5EE", 0.55f),
        Marble = Finish.Of("#EAE6DD", 0.5f),
        Stone = Finish.Of("#B3AB9C"),
        Clay = Finish.Of("#C4703F"),
        Leather = Finish.Of("#8E4527", 0.4f),
        Linen = Finish.Of("#FBF8F0", 0),
        Cream = Finish.Of("#EADCBE", 0),
        Oatmeal = Finish.Of("#CFC3AE", 0),
        Teal = Finish.Of("#35888C", 0),
        Mint = Finish.Of("#9CCDBB", 0.45f),
        Navy = Finish.Of("#3C5682", 0),
        Mustard = Finish.Of("#E0A63A", 0),
        Rust = Finish.Of("#B9563A", 0),
        Wine = Finish.Of("#96303F", 0),
        Rose = Finish.Of("#DE9A94", 0),
        Red = Finish.Of("#D8402F", 0.2f),
        Green = Finish.Of("#4F8A3C", 0.2f),
        Lime = Finish.Of("#7FAE48", 0.2f),
        Mirror = Finish.Of("#C4DDE4", 0.85f),
        Water = Finish.Of("#6CC3D8", 0.8f),
        Shade = Finish.Of("#FFDFA6").Flat with { Glow = 0.42f };

    /// <summary>
    /// Must stay below the finishes, because static fields are filled in written order and it would
    /// otherwise copy unset ones.
    /// </summary>
    private static readonly Finish[] Gay = [Rust, Navy, Mustard, Teal, Cream, Wine, Green];

    /// <summary>
    /// Wraps round the seven, so 8 gives Navy just as 1 does. The number must not be negative,
    /// since the remainder would be too.
    /// </summary>
    public static Finish Colour(int number) => Gay[number % Gay.Length];

    public static Finish Glowing(this Finish finish, float glow = 0.4f) => finish.Flat with { Glow = glow };

    extension(ModelKit kit)
    {
        /// <summary>A thin one has sharp edges and throws no shade.</summary>
        public void Slab(Finish finish, Vector3 foot, Vector3 size)
        {
            // The thinnest side decides, whichever way the slab lies: a 0.04 table top keeps its
            // rounded edge, a 0.024 cupboard front does not.
            var isThin = MathF.Min(size.X, MathF.Min(size.Y, size.Z)) < 0.03f;
            kit.Block(foot, size, isThin ? finish.Flat : finish, isThin ? 0 : 0.01f);
        }

        // A positive lean tips the cushion back, as the kit's pitch tips forward and gets it
        // negated. The rounding is 0.36 of the thinnest side, capped at 0.07, so it stays under
        // half of that side: 0.16 thick gives 0.0576.
        public void Cushion(Finish finish, Vector3 foot, Vector3 size, float lean = 0, float turn = 0)
        {
            using (kit.At(foot.X, foot.Y, foot.Z, turn, -lean))
                kit.Block(default, size, finish, MathF.Min(0.07f, 0.36f * MathF.Min(size.X, MathF.Min(size.Y, size.Z))));
        }

        public void Drum(Finish finish, Vector3 foot, float radius, float height, float? top = null) =>
            kit.Cylinder(foot, foot + new Vector3(0, height, 0), radius, height < 0.02f ? finish.Flat : finish, SidesFor(radius), 0, top);

        /// <summary>Lies on a front, with its middle at the point.</summary>
        public void Disc(Finish finish, Vector3 middle, float radius, float depth = 0.012f) =>
            kit.Cylinder(middle, middle + new Vector3(0, 0, depth), radius, finish.Flat, SidesFor(radius), 0);

        public void Knob(Finish finish, Vector3 middle, float radius = 0.018f) =>
            kit.Ball(middle, radius, finish.Flat, radius > 0.03f ? 4 : 3);

        public void Rod(Finish finish, float radius, params ReadOnlySpan<Vector3> path) =>
            kit.Tube(finish, radius, radius > 0.011f ? 6 : 4, path);

        // Spins radius and height pairs, listed from the foot up, about the upright through the
        // foot. The widest pair sets the number of sides for the whole outline. A pair of radius 0
        // closes an end.
        public void Turned(Finish finish, Vector3 foot, params ReadOnlySpan<(float Radius, float Height)> outline)
        {
            var widest = 0f;
            foreach (var (radius, _) in outline)
                widest = MathF.Max(widest, radius);
            using (kit.At(foot))
                kit.Lathe(finish, SidesFor(widest), outline);
        }

        public void Legs(Finish finish, float width, float depth, float height, float radius = 0.028f)
        {
            // Width and depth run between the middles of the legs. The corner loop moves the kit,
            // so one leg is written and four are drawn, each narrowing to 0.65 of its radius at
            // the floor.
            foreach (var _ in kit.FourCorners())
                kit.Drum(finish, new(width / 2, 0, depth / 2), radius * 0.65f, height, radius);
        }

        /// <summary>Mirrored from side to side, and turned from front to back.</summary>
        public IEnumerable<int> FourCorners() => kit.Round(2).SelectMany(_ => kit.BothSides());

        public void Table(Finish finish, float width, float height, float depth)
        {
            // Sets the legs in by 0.06 at each edge and lets them reach 0.01 into the top, whose
            // upper face lies at the given height.
            kit.Legs(finish.Darker(0.88f), width - 0.12f, depth - 0.12f, height - 0.03f);
            kit.Slab(finish, new(0, height - 0.04f, 0), new(width, 0.04f, depth));
        }

        /// <summary>Doors or drawers with their knobs, over a front.</summary>
        public void Fronts(Finish finish, Vector3 foot, Vector2 size, int columns, int rows)
        {
            var (width, height) = (size.X / columns, size.Y / rows);
            for (var i = 0; i < columns; i++)
            for (var k = 0; k < rows; k++)
            {
                // Centres the columns on the foot: four of 0.33 stand at -0.495, -0.165, 0.165 and
                // 0.495. Halving with 2f keeps an odd count centred too.
                var at = foot + new Vector3((i + 0.5f - (columns / 2f)) * width, k * height, 0);
                // A front taller than wide is a door, with its knob to the right in even columns
                // and to the left in odd ones, so that the knobs of a pair meet. A drawer has its
                // knob in the centre.
                var aside = height > width ? (i % 2 == 0 ? 0.36f : -0.36f) * width : 0;
                kit.Slab(finish, at, new(width - 0.025f, height - 0.025f, 0.024f));
                kit.Knob(Brass, at + new Vector3(aside, height / 2, 0.02f));
            }
        }

        public void Chair(Finish wood, Finish seat, int spindles = 3)
        {
            kit.Legs(wood, 0.32f, 0.32f, 0.43f, 0.022f);
            kit.Slab(seat, new(0, 0.42f, 0), new(0.4f, 0.045f, 0.4f));
            kit.Slab(wood, new(0, 0.82f, -0.2f), new(0.4f, 0.09f, 0.028f));
            for (var i = 0; i < spindles; i++)
            {
                // Runs from -0.16 to 0.16 with both ends included. It takes at least two spindles,
                // as one alone would divide zero by zero.
                var x = -0.16f + (0.32f * i / (spindles - 1));
                kit.Rod(wood, 0.011f, new(x, 0.45f, -0.17f), new(x, 0.84f, -0.2f));
            }
        }

        public void Stool(Finish wood, float height, float radius = 0.18f)
        {
            kit.Cylinder(new(0, height - 0.05f, 0), new(0, height, 0), radius, wood, 14);
            foreach (var _ in kit.Round(3))
            {
                kit.Rod(wood.Darker(0.9f), 0.02f, new(0, 0.005f, radius), new(0, height - 0.04f, radius * 0.55f));
                // The rail ends where the next leg's rail begins, 120 degrees on: 0.83 times the
                // sine is 0.72 and times the cosine -0.42. Three of them close a triangle, so
                // these factors change together.
                kit.Rod(
                    wood.Darker(0.8f),
                    0.01f,
                    new(0, height * 0.35f, radius * 0.83f),
                    new(radius * 0.72f, height * 0.35f, radius * -0.42f)
                );
            }
        }

        /// <summary>Filled with earth.</summary>
        public void Pot(Finish finish, float y, float radius, float height)
        {
            var (foot, rim) = (new Vector3(0, y, 0), height * 0.84f);
            kit.Turned(
                finish,
                foot,
                (0, 0),
                (radius * 0.7f, 0),
                (radius * 0.92f, rim),
                (radius, rim),
                (radius, height),
                (radius * 0.85f, height)
            );
            // Ends 0.005 below the rim and is a little wider than the opening of 0.85, so its edge
            // hides in the wall.
            kit.Drum(Finish.Of("#4A3B30"), foot + new Vector3(0, height - 0.015f, 0), radius * 0.87f, 0.01f);
        }

        /// <summary>Grows from the origin, leaning forward.</summary>
        public void Leaf(Finish finish, float length, float width, float lean)
        {
            // Half a length up puts the leaf's lower tip on the origin, so the pitch swings it
            // about its stalk.
            using (kit.At(0, 0, 0, pitch: lean))
                kit.Ball(new(0, length / 2, 0), new Vector3(width / 2, length / 2, 0.008f), finish.Flat, 3);
        }

        public void Cup(Finish finish, Vector3 foot)
        {
            kit.Drum(Enamel, foot, 0.055f, 0.008f);
            kit.Drum(finish.Flat, foot, 0.022f, 0.06f, 0.038f);
        }

        public void Bottle(Finish finish, Vector3 foot, float height = 0.28f) =>
            kit.Turned(
                (finish with { Gloss = 0.7f }).Flat,
                foot,
                (0.036f, 0),
                (0.036f, height * 0.6f),
                (0.012f, height * 0.76f),
                (0.012f, height),
                (0, height)
            );

        public void Teapot(Finish finish, Vector3 foot)
        {
            using var _ = kit.At(foot);
            kit.Ball(new(0, 0.06f, 0), new Vector3(0.08f, 0.065f, 0.08f), finish, 5);
            kit.Knob(Brass, new(0, 0.13f, 0));
            kit.Rod(finish, 0.012f, new(0.06f, 0.05f, 0), new(0.13f, 0.11f, 0));
            kit.Rod(finish, 0.008f, new(-0.06f, 0.1f, 0), new(-0.12f, 0.09f, 0), new(-0.11f, 0.04f, 0), new(-0.06f, 0.03f, 0));
        }

        public void FruitBowl(Vector3 foot)
        {
            using var _ = kit.At(foot);
            kit.Turned(Enamel, default, (0, 0), (0.06f, 0), (0.14f, 0.07f), (0, 0.05f));
            foreach (var i in kit.Round(4))
                kit.Knob(i % 2 == 0 ? Red : Mustard, new(0.055f, 0.09f, 0), 0.042f);
        }

        /// <summary>Upright, in a row to the right of the point.</summary>
        public void Books(Vector3 start, float length, int seed)
        {
            // Stops once no more than 0.05 is left, so the last book may overshoot by almost 0.02.
            // Nothing is random: a length of 0.3 from seed 1 gives thicknesses 0.057, 0.069,
            // 0.045, 0.057 and 0.069, ending at 0.297. The seed must not be negative, as Colour
            // gets three times the book's number.
            for (var (i, x) = (seed, 0f); x < length - 0.05f; i++)
            {
                var (thick, height) = (0.045f + (i % 3 * 0.012f), 0.19f + (i * 5 % 4 * 0.027f));
                kit.Block(start + new Vector3(x + (thick / 2), 0, 0), new(thick - 0.004f, height, 0.2f), Colour(i * 3).Flat, 0);
                x += thick;
            }
        }

        public void Rug(Finish border, Finish field, float width, float depth)
        {
            // The layers share a foot, and each smaller one is 0.004 higher, so it shows above the
            // one around it instead of being buried.
            kit.Slab(border, default, new(width, 0.01f, depth));
            kit.Slab(Cream, default, new(width - 0.12f, 0.014f, depth - 0.12f));
            kit.Slab(field, default, new(width - 0.18f, 0.018f, depth - 0.18f));
        }

        /// <summary>On a front, around the point.</summary>
        public void Diamond(Finish finish, Vector3 middle, float width, float height)
        {
            var (x, y) = (new Vector3(width / 2, 0, 0), new Vector3(0, height / 2, 0));
            kit.Panel(finish.Flat, 0, middle - x, middle - y, middle + x, middle + y);
        }

        public void Tap(Finish metal, Vector3 foot, float height = 0.2f)
        {
            using var _ = kit.At(foot);
            kit.Rod(metal, 0.013f, default, new(0, height, 0), new(0, height + 0.04f, 0.06f), new(0, height, 0.13f));
            kit.Knob(Red, new(0.07f, 0.02f, 0), 0.022f);
            kit.Knob(Navy, new(-0.07f, 0.02f, 0), 0.022f);
        }

        /// <summary>The lattice of a derrick, from its foot.</summary>
        public void Lattice(Finish metal, float foot, float top, float height, int floors, float thickness)
        {
            foreach (var _ in kit.Round(4))
            {
                // One post for each quarter turn; the braces below run across to the post of the
                // neighbouring turn.
                kit.Rod(metal, thickness, Corner(0, 1), Corner(floors, 1));
                for (var i = 0; i < floors; i++)
                {
                    kit.Strut(Corner(i, 1), Corner(i + 1, -1), thickness, metal.Flat);
                    kit.Strut(Corner(i + 1, 1), Corner(i + 1, -1), thickness, metal.Flat);
                }
            }

            Vector3 Corner(int floor, int side)
            {
                // Foot and top are whole widths, hence the half. The cast avoids whole-number
                // division: for widths 1 and 0.4 over three floors, floor 1 is 0.8 wide and its
                // corner lies at 0.4. At least one floor is needed.
                var half = Maths.Lerp(foot, top, (float)floor / floors) / 2;
                return new(half * side, height * floor / floors, half);
            }
        }
    }

    private static int SidesFor(float radius) =>
        radius switch
        {
            < 0.04f => 6,
            < 0.12f => 9,
            < 0.35f => 14,
            _ => 20,
        };
}
