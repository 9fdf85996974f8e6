/*
 * Builds a milestone block, with a title and state line above two option buttons of equal width,
 * and returns the widget already wired to both options.
 */
namespace Quarnby;

public sealed partial class TalentMilestoneUI
{
    public static TalentMilestoneUI Build(Node parent, Font? font, float width)
    {
        // The 44 is a margin of 16 on each side plus a gap of 12 between the options. At width 600
        // each option is 278 wide, and the second runs from 306 to 584.
        var optionWidth = (width - 44) / 2;
        var block = Plain.Plate("Milestone", parent, Theme.Card).Size(width, 196).Node;
        var group = block.Add<AlphaGroup>();
        return block.Add<TalentMilestoneUI>(ui =>
        {
            ui.titleText = Plain.Text("Title", block, 20, Theme.Gold, font: font).AsHeading().Place(16, 10, 220, 30);
            ui.stateText = Plain.Text("State", block, 15, Theme.Text2, Anchor.Right, font).Place(240, 12, width - 256, 24);
            ui.optionA = BuildOption("OptionA", block, font, 16, optionWidth);
            ui.optionB = BuildOption("OptionB", block, font, optionWidth + 28, optionWidth);
            ui.group = group;
        });
    }

    /// <summary>
    /// Needs the caller's left and width to fit the block, as it checks neither.
    /// </summary>
    private static TalentOptionUI BuildOption(string name, Node block, Font? font, float left, float width)
    {
        var button = Plain.Button(name, block, Theme.Neutral, 17, out _).Place(left, 48, width, 136);
        var option = button.Node;
        return option.Add<TalentOptionUI>(ui =>
        {
            ui.button = button;
            ui.chosenTint = Plain.Plate("Chosen", option, Color.Clear).Fill();
            ui.iconImage = Plain.Icon(option).Place(width - 52, 10, 40, 40);
            // Name and description end at width - 60, 8 short of the icon.
            ui.nameText = Plain.Text("Name", option, 17, Theme.Text, font: font).Bold().Place(12, 10, width - 72, 26);
            ui.descText = Plain.Text("Desc", option, 14, Theme.Text2, Anchor.TopLeft, font).Wrapping().Place(12, 42, width - 72, 84);
        });
    }
}
