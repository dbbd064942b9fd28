using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>Lists of the player's adventurers, and their names.</summary>
public sealed class AdventurerEndpoints : IEndpoints
{
    const int PageSize = 30;

    /// <summary>The client would read on for ever if its pages had another size.</summary>
    static int WalletPageSize => MasterData.GameIntSetting.GetDataByLabel("TRADABLE_ADVENTURER_PAGE_MAX_COUNT");

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetUserAdventurers, call => FirstComeFirst(call) ?? List(call, Guild.All(call)));
        routes.Map(ApiTable.GetFarewellUserAdventurers, call => List(call, FarewellEndpoints.Candidates(call)));
        routes.Map(ApiTable.GetTradableUserAdventurer, Tradable);
        routes.Map(ApiTable.UserAdventurerUpdateName, Rename);
    }

    /// <summary>
    /// A page of the list as it mostly is: everybody, in the order in which they joined. Nobody else has to be read for
    /// it. Null for any other list.
    /// </summary>
    static UserAdventurerResponse? FirstComeFirst(Call call)
    {
        var order = WantedOrder(call);
        if (order.Type != SortType.id || call.Query("page") == "" || WantedPeople(call).CountRestrictions() > 0)
            return null;
        var (rows, count) = Guild.Part(
            call, (call.Page - 1L) * PageSize, PageSize, isNewestFirst: order.OrderBy == OrderBy.desc);
        return new() { UserAdventurers = rows, TotalPages = (count + PageSize - 1) / PageSize };
    }

    static UserAdventurerResponse List(Call call, IEnumerable<UserAdventurerData> adventurers)
    {
        var found = Sort(call, adventurers.Where(Filter(call)));
        var (page, pages) = call.Query("page") == "" ? (found, Math.Min(found.Length, 1)) : Page(call, found, PageSize);
        return new() { UserAdventurers = page, TotalPages = pages };
    }

    /// <summary>A page of the adventurers who may go to the market, or into the wallet.</summary>
    static TradableUserAdventurerResponse Tradable(Call call)
    {
        var isWallet = call.Query("for_wallet") == "true";
        // The market also shows those who are busy: barred, with the reason.
        var tradable = Guild.All(call).Where(
            adventurer => isWallet ? Guild.IsTradable(call, adventurer) : Guild.IsForSale(adventurer));
        var (page, pages) = Page(
            call, Sort(call, tradable.Where(Filter(call))), isWallet ? WalletPageSize : PageSize);
        return new() { UserAdventurers = page, TotalPages = pages };
    }

    /// <summary>The client checks only that there is a name, so a long one is cut and not refused.</summary>
    static UpdateUserAdventurerResponse Rename(Call call)
    {
        var name = Names.Clean(call.Read<UpdateUserAdventurerNameRequest>().Name, Names.LongestOfAdventurer);
        var adventurer = Guild.Find(call, call.Id());
        Reasons.BadName.Unless(name != "" && adventurer.Adventurer!.IsCanRename);
        return new() { UserAdventurer = Guild.Save(call, adventurer with { Name = name }) };
    }

    static (UserAdventurerData[] Rows, int Pages) Page(Call call, UserAdventurerData[] found, int size)
    {
        var first = (int)Math.Min((call.Page - 1L) * size, found.Length);
        return ([.. found.Skip(first).Take(size)], (found.Length + size - 1) / size);
    }

    static AdventurerFilterData WantedPeople(Call call) => call.Query<AdventurerFilterData>("filter") ?? new();

    static SortFilterData WantedOrder(Call call) => call.Query("order", SortFilterData.ToFilterObject) ?? new();

    /// <summary>A category with everything or nothing in it restricts nothing.</summary>
    static Func<UserAdventurerData, bool> Filter(Call call)
    {
        var wanted = WantedPeople(call);
        var skills = wanted.SkillIds.Length < MasterData.AdventurerSkills.GetCount ? wanted.SkillIds : [];
        var (rarity, race, job) = (Chosen(wanted.Rarity), Chosen(wanted.Race), Chosen(wanted.Job));
        var (alignment, sex) = (Chosen(wanted.Alignment), Chosen(wanted.Sex));
        return adventurer => adventurer.Adventurer is { } born
            && Fits(rarity, born.Rarity) && Fits(race, born.Race) && Fits(job, born.Job) && Fits(sex, born.Sex)
            && Fits(alignment, born.Alignment)
            && (skills.Length == 0 || born.UserPassiveSkills.Any(skill => skills.Contains(skill.SkillId)));

        static string[] Chosen<T>(T[] values) where T : struct, Enum =>
            values.Distinct().Count() < Enum.GetValues<T>().Length ? [.. values.Select(value => $"{value}")] : [];
        static bool Fits(string[] chosen, string value) => chosen.Length == 0 || chosen.Contains(value);
    }

    /// <summary>Equals stand in the order of their ids, or pages would overlap.</summary>
    static UserAdventurerData[] Sort(Call call, IEnumerable<UserAdventurerData> adventurers)
    {
        var order = WantedOrder(call);
        var key = KeyOf(order.Type);
        return order.OrderBy == OrderBy.desc
            ? [.. adventurers.OrderByDescending(key).ThenByDescending(adventurer => adventurer.Id)]
            : [.. adventurers.OrderBy(key).ThenBy(adventurer => adventurer.Id)];
    }

    static Func<UserAdventurerData, double> KeyOf(SortType type) => type switch
    {
        SortType.rarity => row => row.Adventurer!.GetRarityIndex,
        SortType.dps => row => (double)AdventurerGrowth.CalcCharacterDps(
            row.Adventurer!.Rarity, row.ProficiencyNum, row.Adventurer.Dps),
        SortType.proficiency_num => row => row.ProficiencyNum,
        SortType.alchemical_power => row => row.AlchemicalPower,
        SortType.introduction_num => row => row.GetIntroductionNum(),
        SortType.mining_power => row => row.MiningPower,
        SortType.prestige_ut_rate => row => AdventurerGrowth.CalcCharacterUtRate(
            row.Adventurer!.Rarity, row.ProficiencyNum, useTokenEventCoefficient: false),
        SortType.trap_search => row => row.Adventurer!.TrapSearch,
        SortType.luck => row => row.Adventurer!.Luck,
        SortType.ap_boost => row => row.Adventurer!.BaseAPBoost,
        SortType.gold_boost => row => row.Adventurer!.BaseGoldBoost,
        SortType.damage_boost => row => row.Adventurer!.BaseDamageBoost,
        SortType.splish_boost => row => row.Adventurer!.BaseSplishBoost,
        SortType.skill_boost => row => row.Adventurer!.BaseSkillBoost,
        SortType.teleport_boost => row => row.Adventurer!.BaseTeleportBoost,
        _ => row => row.Id,
    };
}
