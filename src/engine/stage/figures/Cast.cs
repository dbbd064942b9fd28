namespace Engine;

/// <summary>The example party and a few more looks: ids of part files plus colours.</summary>
static class Cast
{
    static HeroLook Look(
        string body,
        string head,
        string? hair,
        string? gear,
        string? weapon,
        string? off,
        string face,
        string colours,
        bool woman = false
    )
    {
        var map = colours
            .Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(c => c.Split('='))
            .ToDictionary(c => c[0], c => c[1]);
        return new(body, head, hair, gear, weapon, off, face, woman, map);
    }

    public static readonly Dictionary<string, HeroLook> All = new()
    {
        ["fighter"] = Look(
            "body-fighter",
            "head-human",
            "hair-swept",
            null,
            "sword-broad",
            "shield-round",
            "bold",
            "hair=#8a3b24 cloth=#c8374a armour=#7f90b4 eye=#3d86d6"
        ),
        ["priest"] = Look(
            "body-priest",
            "head-elf",
            "hair-long",
            "gear-coif",
            "mace-bell",
            null,
            "gentle",
            "hair=#f2c766 cloth=#2f9d9a cloth2=#f3ead9 eye=#2fa98f skin=#f8d3b0",
            woman: true
        ),
        ["mage"] = Look(
            "body-mage",
            "head-human",
            "hair-bob",
            "gear-wizard",
            "staff-crystal",
            null,
            "gentle",
            "hair=#e0708c cloth=#4a3a9c cloth2=#7b5bd0 eye=#a04fd0 glow=#7ff0ff",
            woman: true
        ),
        ["thief"] = Look(
            "body-thief",
            "head-quessil",
            "hair-mane",
            null,
            "dagger",
            "dagger",
            "beast",
            "skin=#d9793a fur=#fbe6c8 hair=#5a2f2c gem=#f0a38e cloth=#3f8f5c cloth2=#e8c14e eye=#8fd04a glow=#ffd36b"
        ),
        ["bishop"] = Look(
            "body-bishop",
            "head-dwarf",
            "hair-beard",
            "gear-mitre",
            "crozier",
            "book",
            "stern",
            "hair=#d8d2cc cloth=#7a3a94 cloth2=#a85bc0 white=#f6ecd8 skin=#e8a982 glow=#ffe07a eye=#5a7ac0"
        ),
        ["samurai"] = Look(
            "body-samurai",
            "head-human",
            "hair-topknot",
            "gear-kabuto",
            "sword-katana",
            null,
            "bold",
            "hair=#2e2a3e armour=#3a4672 cloth=#e0503a cloth2=#f0e4d0 eye=#c05a3a skin=#f0bd92"
        ),
        ["lord"] = Look(
            "body-lord",
            "head-elf",
            "hair-swept",
            "gear-crown",
            "sword-lord",
            "shield-kite",
            "bold",
            "hair=#f4e2b0 armour=#e6e2ea cloth=#2f62c4 trim=#f0b440 eye=#4a90e0 glow=#8fe8ff skin=#f6cba6"
        ),
        ["ninja"] = Look(
            "body-ninja",
            "head-quessil",
            "hair-mane",
            "gear-mask",
            "shuriken",
            null,
            "beast",
            "skin=#7a86b8 fur=#e6e4f4 hair=#e9e4f2 gem=#c9a2d8 cloth=#3d3a5c cloth2=#d8384e dark=#2a2740 eye=#ffc23d glow=#ff7a8a",
            woman: true
        ),
        ["dwarf"] = Look(
            "body-fighter",
            "head-dwarf",
            "hair-beard",
            "gear-helm",
            "sword-broad",
            "shield-round",
            "stern",
            "hair=#d0622a cloth=#3f6f9c armour=#9c8f86 eye=#3a7a4a skin=#eba680"
        ),
        ["rogue"] = Look(
            "body-thief",
            "head-elf",
            "hair-wild",
            "gear-hood",
            "dagger",
            null,
            "sly",
            "hair=#4fa3a0 cloth=#4a4a66 cloth2=#c24a5a eye=#d07a2a skin=#d9a37e"
        ),
        ["witch"] = Look(
            "body-mage",
            "head-quessil",
            "hair-mane",
            "gear-wizard",
            "staff-crystal",
            null,
            "beast",
            "skin=#58a79c fur=#f2f0d8 hair=#2d5a68 gem=#f2b6a0 cloth=#8c2f5c cloth2=#d65a7a eye=#ffd04a glow=#ffb04a",
            woman: true
        ),
        ["ronin"] = Look(
            "body-samurai",
            "head-human",
            "hair-topknot",
            null,
            "sword-katana",
            null,
            "sly",
            "hair=#5b3a8c armour=#5c3a4c cloth=#e8b04a cloth2=#4a5a8c eye=#5aa0d0 skin=#d99b72"
        ),
    };
}
