using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Creates the rows that the pages of relics and scrolls share.</summary>
internal static class GearRows
{
    public static SceneObject Skill(SectionTable table, GearSkill skill)
    {
        var row = table.MakeRow("items/skill");
        row.Need<GearSkillView>().Setup(skill, null, []);
        return row;
    }

    public static SceneObject Situation(SectionTable table, LocalizedString caption, GearSituation? situation)
    {
        var row = table.MakeRow("items/situation");
        row.Need<GearSituationView>().Setup(situation, null, []);
        return Captioned(row, caption);
    }

    public static SceneObject Target(SectionTable table, LocalizedString caption, GearTarget? target)
    {
        var row = table.MakeRow("items/target");
        row.Need<GearTargetView>().Setup(target, null, []);
        return Captioned(row, caption);
    }

    public static SceneObject Text(SectionTable table, string template, string text)
    {
        var row = table.MakeRow(template);
        row.NeedBelow<Label>().Text = text;
        return row;
    }

    private static SceneObject Captioned(SceneObject row, LocalizedString caption)
    {
        row.NeedBelow<Label>().Text = $"{caption}".ToCapitals();
        return row;
    }
}
