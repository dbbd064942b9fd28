/*
 * Reports a party's progress through floors and rooms together with the figures needed to judge
 * whether its damage was possible. The outer record holds the position and the gold; the nested
 * one splits damage into three sources: taps, party slots and the mirror blade. Each source pairs
 * its highest damage figure with the parameters behind it, and those parameter sets build on one
 * shared base through inheritance. Nothing is computed or checked here. Properties have plain
 * setters, so a report can be filled in step by step before it is sent.
 */
using Newtonsoft.Json;

namespace OSTREL.Api;

/// <summary>Where the party stands now, with the damage that brought it there.</summary>
public sealed record PlayerFloorAdvanceRequest
{
    [JsonProperty("is_enemy_damage")] public bool IsEnemyDamage { get; set; }
    [JsonProperty("current_floor")] public int CurrentFloor { get; set; }
    [JsonProperty("current_room")] public int CurrentRoom { get; set; }
    /// <summary>
    /// Text amounts start as "0", so a report that never sets one still holds a readable number and
    /// not an empty string.
    /// </summary>
    [JsonProperty("earned_gold")] public string EarnedGold { get; set; } = "0";
    [JsonProperty("current_enemy_num")] public int CurrentEnemyNum { get; set; }
    /// <summary>
    /// Starts as a full tree of default objects, so a caller can set a nested value without
    /// creating its parents first.
    /// </summary>
    [JsonProperty("validate")] public Validate ValidateData { get; set; } = new();

    /// <summary>What the server judges an advance by. Amounts are large numbers as text.</summary>
    public sealed record Validate
    {
        /// <summary>
        /// Teleport and splash are separate flags, so a report can carry both, either or neither.
        /// </summary>
        [JsonProperty("is_teleport")] public bool IsTeleport { get; set; }
        [JsonProperty("is_splash")] public bool IsSplash { get; set; }
        [JsonProperty("last_battle_monster_is_boss")] public bool LastBattleMonsterIsBoss { get; set; }
        /// <summary>
        /// The JSON key speaks of the last battle in general, and the flag above says whether it
        /// was against a boss. Left unset, it holds the default DateTime, 0001-01-01 00:00, so a
        /// reader should not take that for a real start.
        /// </summary>
        [JsonProperty("last_battle_start_at")] public DateTime LastBossBattleStartAt { get; set; }
        [JsonProperty("last_monster_hp")] public string LastMonsterHp { get; set; } = "0";
        [JsonProperty("tap_damage")] public TapDamage TapDamageData { get; set; } = new();
        [JsonProperty("party_slot_damage")] public PartySlotDamage PartySlotDamageData { get; set; } = new();
        [JsonProperty("mirror_blade_damage")] public MirrorBladeDamage MirrorBladeDamageData { get; set; } = new();

        /// <summary>What made a strike so hard.</summary>
        public record StrikeParams
        {
            /// <summary>
            /// These values are common to taps, party slots and the mirror blade. Json.NET writes
            /// inherited properties into the same flat object as the derived ones, so a field added
            /// here appears in the "params" of all three.
            /// </summary>
            [JsonProperty("is_crit")] public bool IsCrit { get; set; }
            [JsonProperty("all_damage")] public string AllDamage { get; set; } = "0";
            [JsonProperty("all_adventurer_damage")] public string AllAdventurerDamage { get; set; } = "0";
            [JsonProperty("evil_damage")] public string EvilDamage { get; set; } = "0";
            [JsonProperty("good_damage")] public string GoodDamage { get; set; } = "0";
            [JsonProperty("neutral_damage")] public string NeutralDamage { get; set; } = "0";
            [JsonProperty("van_damage")] public string VanDamage { get; set; } = "0";
            [JsonProperty("rear_damage")] public string RearDamage { get; set; } = "0";
            [JsonProperty("bash_damage")] public string BashDamage { get; set; } = "0";
            [JsonProperty("bash_chance")] public string BashChance { get; set; } = "0";
            [JsonProperty("nemesis_damage")] public string NemesisDamage { get; set; } = "0";
            [JsonProperty("monster_damage")] public string MonsterDamage { get; set; } = "0";
        }

        /// <summary>
        /// Holds a count of taps and the highest damage, not a list of single taps, so the report
        /// stays the same size however fast the player taps.
        /// </summary>
        public sealed record TapDamage
        {
            [JsonProperty("tap_num")] public int TapNum { get; set; }
            [JsonProperty("max_damage")] public string MaxDamage { get; set; } = "0";
            [JsonProperty("params")] public Params ParamsData { get; set; } = new();

            /// <summary>
            /// Left unsealed because the mirror blade's parameters derive from it. A field added
            /// here reaches that report too.
            /// </summary>
            public record Params : StrikeParams
            {
                [JsonProperty("player_level")] public string PlayerLevel { get; set; } = "0";
                [JsonProperty("tap_damage")] public string TapDamage { get; set; } = "0";
                [JsonProperty("party_damage")] public string PartyDamage { get; set; } = "0";
                [JsonProperty("tap_damage_from_adventurers")]
                public string TapDamageFromAdventurers { get; set; } = "0";
            }
        }

        public sealed record PartySlotDamage
        {
            /// <summary>
            /// One entry for each slot reported, matched by its slot id and not by its place in the
            /// array.
            /// </summary>
            [JsonProperty("max_party_slot_dpses")] public MaxPartySlotDpses[] MaxPartySlotDpsDatas { get; set; } = [];

            public sealed record MaxPartySlotDpses
            {
                [JsonProperty("party_slot_id")] public int PartySlotId { get; set; }
                [JsonProperty("max_dps")] public string MaxDPS { get; set; } = "0";
                /// <summary>
                /// The base figures in this record are JSON numbers, while the maximum and the
                /// multiplier are text because they can outgrow an int or a float.
                /// </summary>
                [JsonProperty("adventurer_dps")] public int AdventurerDPS { get; set; }
                [JsonProperty("adventurer_growth_dps")] public float AdventurerGrowthDps { get; set; }
                [JsonProperty("adventurer_dps_multiplier")] public string AdventurerDPSMultiplier { get; set; } = "0";
                [JsonProperty("adventurer_damage_boost")] public float AdventurerDamageBoost { get; set; }
                [JsonProperty("adventurer_attack_interval")] public float AdventurerAttackInterval { get; set; }
                /// <summary>
                /// Alignment, race and job are sent as names and start empty, since "0" would be no
                /// valid default for them.
                /// </summary>
                [JsonProperty("adventurer_alignment")] public string AdventurerAlignment { get; set; } = "";
                [JsonProperty("adventurer_race")] public string AdventurerRace { get; set; } = "";
                [JsonProperty("adventurer_job")] public string AdventurerJob { get; set; } = "";
                [JsonProperty("party_slot_level")] public string PartySlotlevel { get; set; } = "0";
                [JsonProperty("params")] public Params ParamsData { get; set; } = new();

                /// <summary>
                /// Adds speed and the bonuses by race and by job to the shared set. The bonuses by
                /// alignment are already in the base, so they must not be declared again here.
                /// </summary>
                public sealed record Params : StrikeParams
                {
                    [JsonProperty("all_adventurer_speed")] public string AllAdventurerSpeed { get; set; } = "0";
                    [JsonProperty("human_damage")] public string HumanDamage { get; set; } = "0";
                    [JsonProperty("elf_damage")] public string ElfDamage { get; set; } = "0";
                    [JsonProperty("dwarf_damage")] public string DwarfDamage { get; set; } = "0";
                    [JsonProperty("quessil_damage")] public string QuessilDamage { get; set; } = "0";
                    [JsonProperty("melee_damage")] public string MeleeDamage { get; set; } = "0";
                    [JsonProperty("mystic_damage")] public string MysticDamage { get; set; } = "0";
                    [JsonProperty("stealth_damage")] public string StealthDamage { get; set; } = "0";
                }
            }
        }

        public sealed record MirrorBladeDamage
        {
            [JsonProperty("max_dps")] public string MaxDps { get; set; } = "0";
            [JsonProperty("params")] public Params ParamsData { get; set; } = new();

            /// <summary>
            /// Inherits in two steps, from the tap parameters and through them from the strike
            /// parameters. The JSON therefore has the player level and tap fields beside the two
            /// declared here.
            /// </summary>
            public sealed record Params : TapDamage.Params
            {
                [JsonProperty("mirror_blade_rate")] public string MirrorBladeRate { get; set; } = "0";
                /// <summary>
                /// The JSON key is set by the attribute and does not follow the spelling of the
                /// property.
                /// </summary>
                [JsonProperty("mirror_blade_effect")] public string MiirrorBladeEffect { get; set; } = "0";
            }
        }
    }
}
