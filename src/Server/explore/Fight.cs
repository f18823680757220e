/*
 * Decides a whole fight in the constructor: it adds up the team's abilities, then Run lets both
 * sides strike until one has no health left or the rounds run out. Afterwards Rounds holds the
 * story and Won the outcome. Each side has a time for its next strike, and the earlier one acts.
 * Skills change the shared fields for haste, delay, skipped turns and armour, which Run and Blow
 * read later. All chances come from the given Random, so the order of the draws affects the
 * result.
 */
using Lamplight.Rules;

namespace Lamplight.Server;

/// <summary>A fight of a team against one opponent, decided at once and told round by round. All clerks of a team share their strength and their health.</summary>
public sealed class Fight
{
    /// <summary>
    /// MostRounds counts the strikes of both sides together. Spell is how many strikes a haste or a
    /// delay lasts.
    /// </summary>
    const int MostRounds = 100, Spell = 3, Active = 1;
    /// <summary>What an opponent does when he does something special.</summary>
    const string Trick = "sp";

    readonly ConfigManager tables;
    readonly CfgConstant rates;
    readonly Random random;
    readonly CfgEnemy enemy;
    readonly bool night;
    readonly List<(ClerkData Clerk, List<(CfgClerkSkill Skill, OrderedDictionary<string, double> Effect)> Skills)> team;
    readonly Dictionary<string, double> ours, theirs;
    readonly int most;
    /// <summary>
    /// Strikes left for haste (quick) and delay (slow), turns the opponent must skip (held), and
    /// whose turn it is in the team; hurry and drag are percentages.
    /// </summary>
    int health, left, quick, slow, held, turn;
    double hurry, drag;

    public List<ADV_FIGHT_Data> Rounds { get; } = [];
    /// <summary>
    /// A fight that runs out of rounds while the opponent still stands is not won.
    /// </summary>
    public bool Won => left <= 0;

    /// <param name="courage">Times which the team is stronger than it looks.</param>
    public Fight(ConfigManager tables, IEnumerable<ClerkData> clerks, CfgEnemy enemy, bool night, Random random, double courage = 1)
    {
        (this.tables, rates, this.enemy, this.night, this.random) = (tables, tables._cfgConstant, enemy, night, random);
        team = [.. clerks.Select(clerk => (clerk, clerk.skl.Select(s => (Skill: tables.GetCfgClerkSkill(s.Key), Level: tables.GetCfgClerkSkillLevel(s.Key, s.Value)))
            .Where(s => s.Skill != null && s.Level != null).Select(s => (s.Skill!, s.Level!.effect)).ToList()))];
        ours = CfgFighter.Abilities.ToDictionary(a => a, a => tables.StrengthOf(clerks.Select(c => (c.att.GetValueOrDefault(a), c.skl)), a, courage));
        // At least 1, because these values are divided by.
        theirs = CfgFighter.Abilities.ToDictionary(a => a, a => Math.Max(1.0, enemy[a]));
        health = most = (int)ours["a7"];
        left = enemy.a7;
        Run();
    }

    void Run()
    {
        // Whoever counts before he strikes strikes first.
        double we = team.Exists(m => m.Skills.Exists(s => s.Effect.ContainsKey("first"))) ? 0 : 1 / Pace(ours, theirs), they = 1 / Pace(theirs, ours);
        while (health > 0 && left > 0 && Rounds.Count < MostRounds)
        {
            // Both are moments on one clock, and the team wins a tie. With paces 2 and 1 the team
            // strikes at 0.5 and 1, then the opponent at 1.
            if (we <= they)
            {
                Strike();
                // A haste cast in this very strike already shortens the wait that follows it. With
                // 50 percent the wait is divided by 1.5.
                we += 1 / (Pace(ours, theirs) * (quick-- > 0 ? 1 + hurry / 100 : 1));
            }
            else
            {
                // A skipped turn is not told as a round, but it still takes the opponent's time.
                if (held > 0) held--;
                else StrikeBack();
                they += 1 / (Pace(theirs, ours) * (slow-- > 0 ? 1 - drag / 100 : 1));
            }
        }
    }

    /// <summary>
    /// The quicker side has the higher pace, but the range limits how far the two can drift apart.
    /// </summary>
    double Pace(Dictionary<string, double> who, Dictionary<string, double> against) => Within(who["a5"] / against["a5"] * rates.attackFreqBase, rates.attackFreqRange);
    static double Within(double value, double[] range) => Math.Clamp(value, range[0], range[1]);
    /// <summary>
    /// Equal abilities give 0.5, and 30 against 10 gives 0.75.
    /// </summary>
    static double Share(Dictionary<string, double> who, Dictionary<string, double> against, string ability) => who[ability] / (who[ability] + against[ability]);
    bool Chance(double part) => random.NextDouble() < part;

    void Strike()
    {
        var round = new ADV_FIGHT_Data { ih = health, t = enemy.id, th = left };
        // The clerks take turns in the order of the team; the clerk only decides which skills can
        // be used, as the strength is everybody's.
        var (_, skills) = team[turn++ % team.Count];
        var known = skills.FindAll(s => s.Skill.skillType == Active);
        if (known.Count > 0 && Chance(Within(Share(ours, theirs, "a2") * rates.skillRateBase, rates.skillRateRange)))
        {
            var (skill, effect) = random.Pick(known);
            // The effect is performed once for each entry of hintFrame, so a skill with several
            // entries hits, or softens armour, several times.
            round.s.Add(new() { i = skill.id, s = [.. skill.hintFrame.Select(_ => Perform(effect))] });
        }
        else round.s.Add(new() { s = [Blow(ours, theirs, 1)] });
        // A blow is told as one that hurts; what helps the team is added to it.
        if (round.s[0].i == "" || !tables.GetCfgClerkSkill(round.s[0].i)!.TargetSelf) left -= round.s[0].s.Sum(h => h.d);
        else health = Math.Min(most, health + round.s[0].s.Sum(h => h.d));
        Rounds.Add(round);
    }

    ADV_FIGHT_Data.Hit Perform(OrderedDictionary<string, double> effect)
    {
        // Healing and haste return at once, so nothing else in the same effect is used. Everything
        // below goes along with a blow, and works even if that blow misses.
        if (effect.TryGetValue("heal", out double heal)) return new() { d = (int)Math.Ceiling(most * heal / 100 * Bonus(effect)), r = FightResult.NORMAL };
        if (effect.TryGetValue("a5", out double pace))
        {
            (quick, hurry) = (Spell, pace);
            return new() { r = FightResult.BUFF };
        }
        if (effect.ContainsKey("skip")) held = 1;
        if (effect.TryGetValue("slow", out double later)) (slow, drag) = (Spell, later);
        // The loss lasts for the rest of the fight but stops at half of the opponent's own armour:
        // 100 softened by 30 percent becomes 70, then 50 instead of 49.
        if (effect.TryGetValue("armour", out double softer)) theirs["a4"] = Math.Max(theirs["a4"] * (1 - softer / 100), enemy.a4 / 2.0);
        return Blow(ours, theirs, effect.GetValueOrDefault("damage", 100) / 100 * Bonus(effect));
    }

    /// <summary>Some are better by day, by night or against great opponents.</summary>
    double Bonus(OrderedDictionary<string, double> effect) =>
        1 + ((night ? effect.GetValueOrDefault("night") : effect.GetValueOrDefault("day")) + (enemy.IsBoss ? effect.GetValueOrDefault("boss") : 0)) / 100;

    void StrikeBack()
    {
        // Seen from the opponent: ih is his health here and th the team's, the reverse of Strike.
        var round = new ADV_FIGHT_Data { i = enemy.id, ih = left, th = health };
        bool special = Chance(Within(Share(theirs, ours, "a2") * rates.skillRateBase, rates.skillRateRange));
        round.s.Add(new() { i = special ? Trick : "", s = [Blow(theirs, ours, special ? rates.skillCoe : 1)] });
        health -= round.s[0].s[0].d;
        Rounds.Add(round);
    }

    ADV_FIGHT_Data.Hit Blow(Dictionary<string, double> who, Dictionary<string, double> at, double force)
    {
        if (!Chance(Within(Share(who, at, "a3") * rates.attackRateBase, rates.attackRateRange))) return new();
        bool critical = Chance(Within(Share(who, at, "a6") * rates.criticalRateBase, rates.criticalRateRange));
        // Armour dampens but never cancels: with attack and armour both 100, half of the attack
        // remains, 50 before the factors.
        double damage = who["a1"] * who["a1"] / (who["a1"] + at["a4"]) * rates.normalCoe * force * (critical ? rates.normalCriticalCoe : 1);
        // Chance spreads the damage from 0.9 to just under 1.1, so 50 becomes 45 to 54. A blow
        // that lands takes at least 1.
        return new() { d = Math.Max(1, (int)(damage * (0.9 + 0.2 * random.NextDouble()))), r = critical ? FightResult.CRITICAL : FightResult.NORMAL };
    }
}
