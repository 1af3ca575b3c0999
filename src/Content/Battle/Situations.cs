using QV.Config;

namespace QV.Content;

/// <summary>The kinds of battles. Attackers keep a team for each, and some skills, relics and scrolls have their effect only in some.</summary>
public sealed class Situations : Chapter
{
    public const string Raid = "raid", Duel = "duel", Defence = "defence", Mission = "mission";

    /// <summary>The situations of gear.</summary>
    public const string Everywhere = "everywhere", Raids = "raids", Duels = "duels", Defences = "defences";

    public override void Write()
    {
        Data.Situations[Raid] = new(Raid, isTeamActivity: true);
        Data.Situations[Duel] = new(Duel, isTeamActivity: true);
        Data.Situations[Defence] = new(Defence, isTeamActivity: false);
        Data.Situations[Mission] = new(Mission, isTeamActivity: true);
        Data.Settings.DefenderSituationId = Defence;

        Gear(Everywhere, "Everywhere", "Works in every battle.", "sword_cross");
        Gear(Raids, "Raids", "Works against raid bosses.", "raid_energy", Raid);
        Gear(Duels, "Duels", "Works against the heroes of other players.", "war_energy", Duel);
        Gear(Defences, "Defence", "Works for your defenders in guild wars.", "shield_cross", Defence);
    }

    /// <param name="situations">Empty for gear that works everywhere.</param>
    private void Gear(string id, string name, string description, string icon, params string[] situations) =>
        Data.GearSituations[id] = new(id, Text(name), Text(description), AssetOf($"pictures/icons/{icon}"), Data.GearSituations.Count, [.. situations]);
}
