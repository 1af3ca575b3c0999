using QV.Config;

namespace QV.Content;

/// <summary>Teams and inventories that developers can give to their test players.</summary>
public sealed class DebugTables : Chapter
{
    public override void Write()
    {
        Data.DebugInventories = [];
        Team("Beginners, lv 1", ["r2_fire_warden", "r1_earth_nomad", "r1_water_mage", "r1_light_guardian", "r1_dark_moth"], level: 1);
        Team("Regulars, lv 15", ["r2_light_zealot", "r2_earth_warden", "r1_fire_seer", "r2_water_warden", "r2_dark_warden"], level: 15);
        Team("Stars, lv 40", ["r4_dark_herald", "r4_water_tamer", "r2_fire_warden", "r2_earth_warden", "r2_light_zealot"], level: 40);
        Team("Two of a kind, lv 10", ["r2_fire_warden", "r2_fire_warden", "r1_water_mage", "r1_earth_nomad", "r1_light_guardian"], level: 10);
        Inventory("Broke", (Currencies.Gold, 0), (Currencies.Gems, 0), (Currencies.Stamina, 0), (Currencies.Honor, 0));
        Inventory("Comfortable", (Currencies.Gold, 50_000), (Currencies.Gems, 500), (Currencies.Stamina, 60), (Currencies.Honor, 1000));
        Inventory("Ready to evolve", (Currencies.Gold, 5_000_000), (Currencies.Gems, 10_000), (Currencies.Stamina, 100), (Currencies.Honor, 10_000));
    }

    public override void Revise()
    {
        string[] first = ["r2_fire_warden", "r2_earth_warden", "r2_water_warden", "r2_light_zealot", "r2_dark_warden"];
        var grand = Team("Evolved, with relics", [.. first.Select(hero => $"{hero}_e{Data.Heroes[hero].MaxRarityId - Data.Heroes[hero].RarityId}")], level: 20);
        grand.RelicStrings = [.. Data.Relics.Keys.Take(3).Select(static relic => $"{relic}/1")];
    }

    private DebugTeam Team(string name, string[] heroes, int level) =>
        Data.DebugTeams[name] = new(name, name, Data.DebugTeams.Count, [.. heroes.Select(hero => $"{hero}/{level}")], []);

    private void Inventory(string name, params (string Currency, int Amount)[] balances) =>
        Data.DebugInventories![name] = new(name, name, Data.DebugInventories.Count, [.. balances.Select(static balance => $"{balance.Currency}={balance.Amount}")]);
}
