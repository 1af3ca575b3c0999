using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The base class for parts of a status icon that show a value of its skill.</summary>
public abstract class SkillStatus : Component
{
    /// <summary>Removes the icon when its skill has ended.</summary>
    [Set] public bool LegacyCleanup { get; init; }

    public abstract AbstractSkill? Skill { get; set; }

    /// <summary>The variable of the configuration whose value is shown.</summary>
    public abstract string? ExprVarId { get; set; }

    /// <summary>Sets up an icon with the data of a skill event.</summary>
    public static void Prepare(SkillStatus status, AbstractSkill skill, Dictionary<string, object?> info)
    {
        if (info.GetValueOrDefault("exprVar") is string exprVar) status.ExprVarId = exprVar;
        if (info.GetValueOrDefault("Alignment") is int alignment) status.SetAlignment((ScreenAlignment)alignment);
        if (!info.TryGetValue("sprite", out var sprite)) return;
        var picture = sprite as Picture;
        status.Skill = skill;
        if (status.Object.GetBelow<Image>(inactiveToo: true) is { } image) image.Picture = picture;
        foreach (var part in status.Object.GetAllBelow<SkillStatusSprite>(inactiveToo: true))
        {
            part.Skill = skill;
            part.InjectSprite(picture);
        }
    }

    /// <summary>Mirrors the icon if it is on the right side of the screen.</summary>
    public void SetAlignment(ScreenAlignment alignment)
    {
        if (alignment == ScreenAlignment.Right && Object.Children is [{ Transform: LayoutRect rect }, ..]) rect.Pivot = new Vector2(1, rect.Pivot.Y);
    }

    /// <summary>The value of a variable, as the skill sees it.</summary>
    protected static double Read(AbstractSkill skill, ExprVar variable, bool clampZero)
    {
        var formulas = ConfigManager.Data.SharedExpressionContext;
        using (formulas.Push(skill))
        {
            var value = formulas.GetVar(variable);
            return clampZero ? Math.Max(0, value) : value;
        }
    }

    protected static ExprVar? Find(string? exprVarId) => exprVarId is null ? null : ConfigManager.Data.ExpressionVars.GetValueOrDefault(exprVarId);
}
