#include "battle/Units.h"

#include <algorithm>

#include "battle/Blood.h"
#include "battle/Casts.h"
#include "battle/Damage.h"
#include "battle/Firing.h"
#include "battle/Shots.h"
#include "battle/Targets.h"
#include "battle/Values.h"

namespace qv::fight {

namespace {

void play(Battle& b, UnitId id, Pose pose, double seconds) {
    ++b.unit(id).motion;
    b.unit(id).pose = pose;
    b.tell({.kind = Event::Play, .pose = pose, .unit = id, .seconds = seconds});
}

void standAni(Battle& b, UnitId id) { play(b, id, Pose::Stand, FRAME_ANI_STAND_TIME_DEFAULT); }

void walkAni(Battle& b, UnitId id) {
    Unit& u = b.unit(id);
    if (!u.startDelay) {
        if (getWalkEnable(b, id)) play(b, id, Pose::Run, FRAME_ANI_WALK_TIME_DEFAULT);
    } else if (!u.startDelayRuns) {
        u.startDelayRuns = true;
        b.after(b.randNumber(10) / 10.0, {.kind = Step::StartDelayOver, .unit = id});
    }
}

// Stops what death stops: the body, the begin effect of a great attack, timed effects and the start delay.
void deadAni(Battle& b, UnitId id) {
    Unit& u = b.unit(id);
    play(b, id, Pose::Dead, 0);
    if (u.heldAttack >= 0) {
        Attack& attack = b.attacks[static_cast<std::size_t>(u.heldAttack)];
        attack.cancelled = true;
        b.tell({.kind = Event::CastCancel, .unit = id, .id = attack.cast});
        u.heldAttack = -1;
    }
    u.casting = u.startDelay = u.startDelayRuns = false;
    for (std::size_t i = 1; i < static_cast<std::size_t>(Marker::Count); ++i)
        if (const auto marker = static_cast<Marker>(i); b.effect(id).carries(marker))
            b.tell({.kind = Event::MarkerOff, .marker = marker, .unit = id});
    b.effect(id).endTimed();
}

// Whether the next attack is a great attack.
bool checkSuperSkill(Battle& b, UnitId id) {
    Unit& u = b.unit(id);
    const SkillCondition& condition = u.record->attack_2.condition;
    switch (condition.type) {
        case SkillCondition::Never:
            return false;
        case SkillCondition::Time:
            if (b.now - u.attackClock < condition.num) return false;
            u.attackClock = b.now;
            return true;
        case SkillCondition::Count:
            if (u.attacksMade < condition.num) return false;
            u.attacksMade = 0;
            return true;
        case SkillCondition::Chance:
            return b.randNumber(100) < 100 * (condition.num + b.effect(id).get(Mod::SuperRand));
    }
    return false;
}

void onAttackOverCallback(Battle& b, UnitId id) {
    if (b.unit(id).dead) return;
    standAni(b, id);
    b.after(b.unit(id).pause, {.kind = Step::AttackAgain, .unit = id, .run = b.unit(id).motion});
}

// An attack that is over, or never lands, leaves no marks.
void endAttack(Battle& b, int place) {
    deactiveBuffer(b, b.attacks[static_cast<std::size_t>(place)]);
    b.freeAttacks.push_back(place);
}

void attackNormalAni(Battle& b, UnitId id) {
    Unit& u = b.unit(id);
    ++u.attacksMade;
    if (!getNormalAttackEnable(b, id)) return onAttackOverCallback(b, id);

    const int place = b.beginAttack(id, u.enemy, false);
    Attack& attack = b.attacks[static_cast<std::size_t>(place)];
    getEnemy(b, attack);
    activeBufferByCondition(b, attack, Moment::NormalAttackBefore);
    activeBufferByCondition(b, attack, Moment::NormalHurtBefore);
    if (u.dead) return endAttack(b, place);

    if (u.hero) {
        play(b, id, Pose::Attack, u.figure->over);
        b.after(u.figure->hit, {.kind = Step::HeroHit, .unit = id, .run = u.motion, .attack = place});
        b.after(u.figure->over, {.kind = Step::HeroOver, .unit = id, .run = u.motion});
    } else {
        play(b, id, Pose::Attack, u.swing);
        b.after(u.swing, {.kind = Step::SoldierHit, .unit = id, .run = u.motion, .attack = place});
    }
}

void attackSuperAni(Battle& b, UnitId id) {
    Unit& u = b.unit(id);
    u.attacksMade = 0;
    standAni(b, id);
    if (!getSkillAttackEnable(b, id)) return onAttackOverCallback(b, id);

    const int place = b.beginAttack(id, u.enemy, true);
    Attack& attack = b.attacks[static_cast<std::size_t>(place)];
    getEnemy(b, attack);
    if (!attack.targets.chosen || attack.targets.list.empty()) {
        endAttack(b, place);
        return attackNormalAni(b, id);
    }
    activeBufferByCondition(b, attack, Moment::SuperAttackBefore);
    activeBufferByCondition(b, attack, Moment::SuperHurtBefore);
    if (u.dead) return endAttack(b, place);

    const EffectTimes times = castTimes(b, attack);
    u.casting = true;
    u.heldAttack = place;
    ++u.castRun;
    if (b.telling) {
        attack.cast = static_cast<int>(b.casts.size());
        b.casts.push_back({u.record->attack_2.attack, id, u.enemy, attack.targets, times.damageAt});
        b.tell({.kind = Event::CastBegin, .unit = id, .other = u.enemy, .id = attack.cast});
    }
    play(b, id, Pose::Attack, u.hero ? u.figure->over : u.swing);
    b.after(times.releaseAt, {.kind = Step::CastRelease, .unit = id, .run = u.castRun, .attack = place});
    if (b.telling) b.after(times.strikeAt, {.kind = Step::CastStrikes, .unit = id, .run = u.castRun, .attack = place});
    b.after(times.damageAt, {.kind = Step::CastLands, .unit = id, .run = u.castRun, .attack = place});
}

void attackAni(Battle& b, UnitId id) {
    if (!alive(b, b.unit(id).enemy)) return updateStatus(b, id, Status::Stand);
    checkSuperSkill(b, id) ? attackSuperAni(b, id) : attackNormalAni(b, id);
}

void landNormalAttack(Battle& b, int place) {
    Attack& attack = b.attacks[static_cast<std::size_t>(place)];
    calculateAttackDemage(b, attack);
    activeBufferByCondition(b, attack, Moment::NormalHurtAfter);
    activeBufferByCondition(b, attack, Moment::NormalAttackAfter);
    endAttack(b, place);
}

// The strike meets its target, or a missile leaves for it.
void exeNormalSkillAction(Battle& b, int place) {
    Attack& attack = b.attacks[static_cast<std::size_t>(place)];
    attack.enemy = b.unit(attack.attacker).enemy;
    const double flight = shoot(b, attack);
    if (flight > 0)
        b.after(flight, {.kind = Step::ShotLands, .attack = place});
    else
        landNormalAttack(b, place);
}

}  // namespace

void updateStatus(Battle& b, UnitId id, Status next) {
    Unit& u = b.unit(id);
    const bool held =
        next == Status::Walk && u.status == next && u.pose != Pose::Run;  // by ice, when it should set off
    if ((next == u.status && !held) || u.status == Status::Dead) return;
    switch (next) {
        case Status::None:
            break;
        case Status::Stand:
            u.status = next;
            standAni(b, id);
            break;
        case Status::Walk:
            if (u.casting) return;
            u.status = next;
            walkAni(b, id);
            break;
        case Status::Attack:
            if (u.casting) return;
            if (u.attackClock < 0) u.attackClock = b.now;
            if (u.enemy < 0) return updateStatus(b, id, Status::Stand);
            u.status = next;
            attackAni(b, id);
            break;
        case Status::Dead:
            u.status = next;
            deadAni(b, id);
            break;
    }
}

void updateAniSpeed(Battle& b, UnitId id) {
    Unit& u = b.unit(id);
    const double factor = std::min(getAttackSpeedValue(b, id) / ATTACK_SPEED_DEFAULT, ANI_SCALE_MAX);
    u.pause = ATTACK_DELAY_DEFAULT / factor;
    u.swing = FRAME_ANI_ATTACK_TIME_DEFAULT / factor;
}

void startDelayOver(Battle& b, const Step& step) {
    Unit& u = b.unit(step.unit);
    if (!u.startDelay) return;
    u.startDelay = u.startDelayRuns = false;
    updateStatus(b, step.unit, Status::Stand);
}

void attackAgain(Battle& b, const Step& step) {
    if (step.run == b.unit(step.unit).motion) attackAni(b, step.unit);
}

void heroHit(Battle& b, const Step& step) {
    step.run == b.unit(step.unit).motion ? exeNormalSkillAction(b, step.attack) : endAttack(b, step.attack);
}

void heroOver(Battle& b, const Step& step) {
    if (step.run == b.unit(step.unit).motion) onAttackOverCallback(b, step.unit);
}

void soldierHit(Battle& b, const Step& step) {
    if (step.run != b.unit(step.unit).motion) return endAttack(b, step.attack);
    exeNormalSkillAction(b, step.attack);
    onAttackOverCallback(b, step.unit);
}

void shotLands(Battle& b, const Step& step) { landNormalAttack(b, step.attack); }

void castRelease(Battle& b, const Step& step) {
    Unit& u = b.unit(step.unit);
    if (u.heldAttack == step.attack && u.castRun == step.run) u.heldAttack = -1;
}

void castStrikes(Battle& b, const Step& step) {
    const Attack& attack = b.attacks[static_cast<std::size_t>(step.attack)];
    if (!attack.cancelled) b.tell({.kind = Event::CastStrike, .unit = step.unit, .id = attack.cast});
}

void castLands(Battle& b, const Step& step) {
    Attack& attack = b.attacks[static_cast<std::size_t>(step.attack)];
    if (!attack.cancelled) {
        if (b.unit(step.unit).castRun == step.run) b.unit(step.unit).casting = false;
        calculateAttackDemage(b, attack);
        activeBufferByCondition(b, attack, Moment::SuperAttackAfter);
        activeBufferByCondition(b, attack, Moment::SuperHurtAfter);
        onAttackOverCallback(b, step.unit);
    }
    endAttack(b, step.attack);
}

}  // namespace qv::fight
