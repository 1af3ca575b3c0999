using QV.Config;

namespace QV.Content;

/// <summary>Hero types, such as professions and groups.</summary>
public sealed class HeroTypes : Chapter
{
    /// <summary>The type of effects that apply to all heroes.</summary>
    public const int Everybody = 0;

    public const int Warrior = 1, Mage = 2, Healer = 3, Guard = 4, Rogue = 5, Beast = 6, Boss = 7;

    public const string FirstCast = "generation-1", Stars = "generation-2";

    public override void Write()
    {
        Type(Everybody, "Everybody", "", isHidden: true);
        Type(Warrior, "Warrior", "warrior");
        Type(Mage, "Mage", "mage");
        Type(Healer, "Healer", "healer");
        Type(Guard, "Guard", "guard");
        Type(Rogue, "Rogue", "rogue");
        Type(Beast, "Beast", "beast");
        Type(Boss, "Boss", "", isHidden: true);

        Data.Generations[FirstCast] = new(FirstCast, Text("First cast"), 0, AssetOf("pictures/icons/heroes"), CardFrameFamily.Legacy);
        Data.Generations[Stars] = new(Stars, Text("Stars of the evening"), 1, AssetOf("pictures/icons/crown"), CardFrameFamily.Equity);
    }

    private void Type(int id, string name, string icon, bool isHidden = false) =>
        Data.HeroTypes[id] = new(id, Text(name), icon.Length == 0 ? "" : AssetOf($"pictures/icons/{icon}"), id, isHidden);
}
